/*
 * Asks the backend for a blueprint of a forced rarity and content, loads the R&D profile from the
 * reply, and reports the outcome through the callback. Read updates the profile object given to
 * the constructor; OnSuccess then takes the rarity and UID from the script data. A request that
 * succeeds can still have added nothing, so callers must check the callback's first argument.
 */
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>
/// Gives the player a blueprint, which is a loot box that becomes car parts through research. Only backends for developers support it.
/// </summary>
/// <param name="forcedContent">IDs of the parts that the blueprint becomes; empty for random parts.</param>
public sealed class GSDropLootBoxRequest_dbg(
    KivoPlayerProfile playerProfile,
    PartRarity forcedRarity,
    int[] forcedContent,
    Action<bool, RnDProfile?, PartRarity, int>? callback
) : IGSRequest
{
    private readonly KivoPlayerProfile _playerProfile = playerProfile;
    private readonly PartRarity _forcedRarity = forcedRarity;
    private readonly int[] _forcedContent = forcedContent;
    private readonly Action<bool, RnDProfile?, PartRarity, int>? _callback = callback;

    private const string FORBIDDEN = "forbidden";

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    protected override IReadOnlyCollection<string> RejectionKeys => [FORBIDDEN];

    protected override void SendRequest() =>
        SendEvent(
            Keys.Debug.DropLootBoxEventKey.Value,
            new JSONClass { [Keys.RnD.Rarity.Value] = (int)_forcedRarity, [Keys.RnD.PerfsPartsDescsUIDs.Value] = ForcedContentAsJSON() }
        );

    /// <summary>
    /// Builds the list as text, so the attribute is a string: IDs 12 and 7 give "[12,7]", and an
    /// empty array gives "[]".
    /// </summary>
    private string ForcedContentAsJSON() => $"[{string.Join(',', _forcedContent)}]";

    protected override bool Read(JSONNode data) => Read(data, "R&D profile", _playerProfile.RndProfile.SetFromJSON);

    protected override void OnSuccess(JSONNode response)
    {
        JSONNode data = response[BackendProtocol.ScriptData]!;
        var rarity = (PartRarity)GSExtensions.GetIntValue(data, Keys.RnD.Rarity.Value);
        // A rarity of None in the reply means that no research slot was free. The callback then
        // gets false although the request itself succeeded.
        bool hasPlace = rarity != PartRarity.None;
        if (!hasPlace)
            Logger.LogError(GetType().Name, "No available research slot found to drop a new loot-box");
        _callback.Alive?.Invoke(hasPlace, _playerProfile.RndProfile, rarity, GSExtensions.GetIntValue(data, Keys.UID.Value));
    }

    protected override void OnFailure(JSONNode? response)
    {
        // The callback can tell the two failures apart: a refusal still passes the profile, with
        // Regular and 0, while other failures pass null, None and -1.
        if (IsRejected)
            _callback.Alive?.Invoke(false, _playerProfile.RndProfile, PartRarity.Regular, 0);
        else
            _callback.Alive?.Invoke(false, null, PartRarity.None, -1);
    }
}
