/** Content to begin with, in the order in which one needs the other. */
import './people'
import './identities'
import './roles'
import './money'
import './services'
import './resumes'
import './conversations'
import './articles'
