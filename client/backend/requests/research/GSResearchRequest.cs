using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>
/// Changes the player's research. After an error other than a timeout, the waiting requests are dropped, because they may depend on the change.
/// </summary>
public abstract class GSResearchRequest(KivoPlayerProfile playerProfile) : IGSRequest
{
    protected const string Forbidden = "forbidden";

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    protected KivoPlayerProfile Player => playerProfile;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.ProgressionUpdateError);
        return true;
    }

    protected override bool Read(JSONNode data) => Read(data, "R&D profile", playerProfile.RndProfile.SetFromJSON);
}

/// <summary>Starts the research of a blueprint.</summary>
public sealed class GSStartResearchRequest(KivoPlayerProfile playerProfile, int researchSlotUID, Action<bool, RnDProfile?>? callback)
    : GSResearchRequest(playerProfile)
{
    protected override IReadOnlyCollection<string> RejectionKeys => [Forbidden];

    protected override void SendRequest() =>
        SendEvent(Keys.RnD.StartResearchEventKey.Value, new JSONClass { [Keys.UID.Value] = researchSlotUID });

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true, Player.RndProfile);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false, IsRejected ? Player.RndProfile : null);
}

/// <summary>Collects the researched parts. Players can pay to get them earlier.</summary>
public sealed class GSCompleteResearchRequest(
    KivoPlayerProfile playerProfile,
    int researchSlotUID,
    Action<bool, RnDProfile?, WalletProfile?, int[]?>? callback
) : GSResearchRequest(playerProfile)
{
    private int[] _partsDescsUIDs = [];

    protected override void SendRequest() =>
        SendEvent(Keys.RnD.CompleteResearchEventKey.Value, new JSONClass { [Keys.UID.Value] = researchSlotUID });

    protected override bool Read(JSONNode data) =>
        base.Read(data) && Read(data, "wallet profile", Player.WalletProfile.SetFromJSON) && ReadParts(data, out _partsDescsUIDs);

    protected override void OnSuccess(JSONNode response) =>
        callback.Alive?.Invoke(true, Player.RndProfile, Player.WalletProfile, _partsDescsUIDs);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false, null, null, null);
}

/// <summary>Stores the player's decks, and which parts the player has seen.</summary>
/// <param name="storedDecks">Decks that an earlier launch couldn't send. They are sent instead of the current ones.</param>
public sealed class GSUpdateDecksRequest(
    KivoPlayerProfile playerProfile,
    Action<bool, RnDProfile?>? callback,
    JSONClass? storedDecks = null
) : GSResearchRequest(playerProfile)
{
    private const int None = -1;

    public override HttpTimeOut Timeout => HttpTimeOut.Long;

    /// <summary>Only decks of an earlier launch can be refused: they may no longer match the player's parts.</summary>
    protected override IReadOnlyCollection<string> RejectionKeys =>
        storedDecks is null ? [] : [Keys.RnD.Decks.Value, Keys.RnD.RndPoints.Value];

    /// <summary>Writes the player's decks, and which parts the player has seen, for the services.</summary>
    public static JSONClass WriteDecks(RnDProfile profile)
    {
        var decks = new JSONArray(profile.Decks.Select(static deck => new JSONArray(deck.Select(WriteSlot))));
        return new JSONClass
        {
            [Keys.RnD.Decks.Value] = decks.ToString(),
            [Keys.RnD.PartsNoLongerNew.Value] = new JSONArray(
                RnDHelpers.GetNoLongerNewPartUIDs(profile).Select(static part => (JSONNode)part)
            ),
        };

        static JSONClass WriteSlot(PerformanceSlot slot) =>
            new()
            {
                [Keys.UID.Value] = JSONNode.Text(slot.UniqueID),
                [Keys.RnD.PerformanceSlotPart.Value] = JSONNode.Text(slot.Part?.UniqueID ?? None),
            };
    }

    protected override void SendRequest()
    {
        if (storedDecks is null)
            Player.RndProfile.SetMovesSent(true);
        SendEvent(Keys.RnD.UpdateDecksEventKey.Value, storedDecks ?? WriteDecks(Player.RndProfile));
    }

    /// <summary>Also updates the player's balances. Since the last response, a reward may have added both parts and money.</summary>
    protected override bool Read(JSONNode data) => base.Read(data) && Read(data, "wallet profile", Player.WalletProfile.SetFromJSON);

    protected override void OnSuccess(JSONNode response)
    {
        UnsentDecks.Clear();
        callback.Alive?.Invoke(true, Player.RndProfile);
    }

    protected override void OnFailure(JSONNode? response)
    {
        if (IsRejected)
            UnsentDecks.Clear();
        // Without a response, the player's moves of parts count as unsent. Data from the services then doesn't undo them.
        if (storedDecks is null && response is null)
            Player.RndProfile.SetMovesSent(false);
        callback.Alive?.Invoke(false, null);
    }
}

/// <summary>Takes one of the parts that a paying player may choose from.</summary>
public sealed class GSChoosePartRequest(
    KivoPlayerProfile playerProfile,
    int choiceIndex,
    int performancePartDescUID,
    Action<bool, int>? callback
) : GSResearchRequest(playerProfile)
{
    private int _chosen;

    protected override void SendRequest() =>
        SendEvent(
            Keys.RnD.ChoosePartEventKey.Value,
            new JSONClass
            {
                [Keys.RnD.ChoiceIndex.Value] = choiceIndex,
                [Keys.RnD.PerformancePartDescUID.Value] = JSONNode.Text(performancePartDescUID),
            }
        );

    protected override bool Read(JSONNode data)
    {
        if (data[Keys.JsonKey.Value]?[Keys.RnD.PerformancePartDescUID.Value] is { } chosen)
        {
            _chosen = chosen.AsInt;
            return base.Read(data);
        }
        Logger.LogError(GetType().Name, "Failed to read performance part description UID from response JSON");
        return false;
    }

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true, _chosen);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false, -1);
}
