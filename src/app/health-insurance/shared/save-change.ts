export { saveChange } from '../../common/summary/save-change';
