/// <summary>Groups the phases of a touch.</summary>
public static class InputExtensions
{
    public static bool IsOver(this TouchPhase phase) => phase is TouchPhase.Ended or TouchPhase.Canceled;

    public static bool IsHeld(this TouchPhase phase) => phase is TouchPhase.Moved or TouchPhase.Stationary;
}
