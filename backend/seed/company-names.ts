import { seed } from '../shared/store/seeds'
import { addMissingNames } from '../vq/companies'
import './company-media'

// Runs after the other seeds for companies, so that existing databases get equal records.
seed(addMissingNames)
