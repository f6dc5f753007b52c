namespace form;

// A row of the list of residents: their figure and marks, and one of six pages about them.
public abstract partial class SubForm
{
    public const int RESIDENT_LIST_INFO_TYPE_NAME_JOB = 0;
    public const int RESIDENT_LIST_INFO_TYPE_LIFE_EQUIP = 1;
    public const int RESIDENT_LIST_INFO_TYPE_PARAMETER_1 = 2;
    public const int RESIDENT_LIST_INFO_TYPE_PARAMETER_2 = 3;
    public const int RESIDENT_LIST_INFO_TYPE_PARAMETER_3 = 4;
    public const int RESIDENT_LIST_INFO_TYPE_SKILL = 5;
    public const int RESIDENT_LIST_INFO_TYPE_END = 6;
}
