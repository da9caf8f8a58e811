/// <summary>Which of the course's U-turns is at a checkpoint. After a U-turn, cars drive along the track in the opposite direction.</summary>
public enum ReturnCheckpoint
{
    First = 0,
    Second = 1,
    Unique = 2,
    None = 3,
}
