/// <summary>The player's pedals and wheel, whichever device moves them.</summary>
public class TouchController : IGameController
{
    [Flags]
    public enum Config
    {
        None = 0,
        AutoAcceleration = 1,
        ManualTransmission = 2,
        UseVibration = 4,
        UseGyro = 8,
    }
}
