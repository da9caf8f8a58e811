using Zorvik.Network;

/// <summary>The A/B tests in which the player takes part.</summary>
public sealed class QuorABTestProfile : IProfile
{
    public Dictionary<ABTestContext, ABTestContextState> ContextStates { get; set; } = [];

    public void Clear() => ContextStates.Clear();

    public string GetGroup(ABTestContext context) =>
        ContextStates.TryGetValue(context, out ABTestContextState? state) ? state.Group : ABTestContextState.DefaultGroup;

    public float GetRatio(ABTestContext context) => ContextStates.TryGetValue(context, out ABTestContextState? state) ? state.Ratio : 1f;

    public bool HasABTestRunning() => ContextStates.Count > 0;

    /// <summary>Removes all tests, and reads the one that the data contains.</summary>
    public override bool SetFromJSON(JSONNode? profileJSON)
    {
        Clear();
        var state = new ABTestContextState();
        if (
            profileJSON?[QuorServer.Parameters.Context.Value] is not { } name
            || !Enum.TryParse(name.AsText, ignoreCase: true, out ABTestContext context)
            || !state.SetFromJSON(profileJSON)
        )
            return false;
        ContextStates[context] = state;
        return true;
    }

    /// <summary>Returns null, because the tests are never sent back.</summary>
    public override JSONNode? ToJSONString(bool ignoreDirty) => null;

    public override string ToString() =>
        string.Concat(ContextStates.Select(pair => $"{pair} : Group {pair.Value.Group} = {pair.Value.Ratio}"));
}
