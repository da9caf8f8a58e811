namespace Zorvik.Inputs;

/// <summary>The state of a control in one tick.</summary>
public struct InputControlState
{
    public bool State;
    public float Value;
    public float RawValue;

    /// <summary>Returns whether the states differ noticeably.</summary>
    public static bool AreDifferent(in InputControlState a, in InputControlState b) =>
        a.State != b.State || !Utility.Approximately(a.Value, b.Value);
}
