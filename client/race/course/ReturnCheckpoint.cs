/// <summary>Which turning point of the course a checkpoint marks.</summary>
public enum ReturnCheckpoint
{
    First = 0,
    Second = 1,
    Unique = 2,
    None = 3,
}
