namespace Zorvik.Inputs;

/// <summary>What a control reports in one tick.</summary>
public struct InputControlState
{
    public bool State;
    public float Value, RawValue;

    /// <summary>Whether a player could tell the two apart.</summary>
    public static bool AreDifferent(in InputControlState a, in InputControlState b) =>
        a.State != b.State || !Utility.Approximately(a.Value, b.Value);
}
