public enum SpeedUnit
{
    KMH = 0,
    MPH = 1,
}
