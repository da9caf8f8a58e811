/*
 * Extends the event rewards with the opponent's nickname, the time difference and the race ids.
 * Writing and reading both let the base class go first and then handle these three values under
 * the same keys. HasSameContent adds them to the comparison, while CanInstantiate and CanParseJSON
 * tell whether a delivery type or a JSON object belongs here.
 */
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The rewards of a challenge between two players.</summary>
public sealed class RewardListChallenge : RewardListEvent
{
    private readonly List<int> _races = [];

    public RewardListChallenge() { }

    /// <summary>
    /// Copies the race ids into a new list, so that reading JSON into one object doesn't change the
    /// other.
    /// </summary>
    public RewardListChallenge(RewardListChallenge other)
        : base(other) =>
        (OpponentNickname, TimesDifferenceInSeconds, _races) = (other.OpponentNickname, other.TimesDifferenceInSeconds, [.. other._races]);

    public string OpponentNickname { get; private set; } = "";
    public float TimesDifferenceInSeconds { get; private set; }
    public IReadOnlyList<int> Races => _races;

    public static new bool CanInstantiate(RewardDeliveryType deliveryType) => deliveryType == RewardDeliveryType.Challenge;

    /// <summary>
    /// Accepts the type as a number or a name in any case: both "3" and "challenge" match.
    /// </summary>
    public static new bool CanParseJSON(JSONNode json) => CanInstantiate(GetDeliveryType(json));

    public override JSONClass ToJSONString(bool ignoreDirty)
    {
        JSONClass json = base.ToJSONString(ignoreDirty);
        json[Keys.OpponentNickname.Value] = OpponentNickname;
        json[Keys.TimesDifference.Value] = JSONNode.Text(TimesDifferenceInSeconds);
        json[Keys.Races.Value] = new JSONArray(_races.Select(static race => JSONNode.Text(race)));
        return json;
    }

    public override bool SetFromJSON(JSONNode json)
    {
        // Checks all three keys before assigning any, so a missing one leaves these properties
        // unchanged, although the base class may already have taken its values.
        if (!base.SetFromJSON(json) || !HasKeys(json, Keys.OpponentNickname, Keys.TimesDifference, Keys.Races))
            return false;
        OpponentNickname = json[Keys.OpponentNickname.Value].AsText;
        TimesDifferenceInSeconds = json[Keys.TimesDifference.Value].AsFloat;
        // The same list is reused, so without this a second read would append to the old ids.
        _races.Clear();
        // The servers send an object for each race. Lists stored on this device only contain the IDs of the races.
        _races.AddRange(json[Keys.Races.Value].AsArray.Select(static race => race is JSONClass ? race[Keys.Race.Value].AsInt : race.AsInt));
        return true;
    }

    public override string ToString() =>
        $"Opponent : {OpponentNickname}\nTime difference : {TimesDifferenceInSeconds}\nRaces [{string.Join(", ", _races)}]\n{base.ToString()}";

    /// <summary>
    /// The order of the races counts: [3, 7] differs from [7, 3].
    /// </summary>
    protected override bool HasSameContent(RewardList other) =>
        base.HasSameContent(other)
        && other is RewardListChallenge same
        && (same.OpponentNickname, same.TimesDifferenceInSeconds) == (OpponentNickname, TimesDifferenceInSeconds)
        && same._races.SequenceEqual(_races);
}
