/** Content to begin with, in the order in which one needs the other. */
import './people'
import './identities'
import './conversations'
import './money'
import './articles'
