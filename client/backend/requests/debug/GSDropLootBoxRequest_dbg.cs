using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Gives a blueprint to developers. Other players' backends don't know it.</summary>
/// <param name="forcedContent">Parts by their numbers in the catalog; none for any.</param>
public sealed class GSDropLootBoxRequest_dbg(
    KivoPlayerProfile playerProfile, PartRarity forcedRarity, int[] forcedContent, Action<bool, RnDProfile?, PartRarity, int>? callback) : IGSRequest
{
    private const string FORBIDDEN = "forbidden";

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    protected override IReadOnlyCollection<string> Refusals => [FORBIDDEN];

    protected override void SendRequest() => SendEvent(Keys.Debug.DropLootBoxEventKey.Value, new JSONClass
    {
        [Keys.RnD.Rarity.Value] = (int)forcedRarity, [Keys.RnD.PerfsPartsDescsUIDs.Value] = $"[{string.Join(',', forcedContent)}]",
    });

    protected override bool Read(JSONNode data) => Read(data, "R&D profile", playerProfile.RndProfile.SetFromJSON);

    protected override void OnSuccess(JSONNode response)
    {
        JSONNode data = response[BackendProtocol.ScriptData]!;
        var rarity = (PartRarity)GSExtensions.GetIntValue(data, Keys.RnD.Rarity.Value);
        bool hasPlace = rarity != PartRarity.None;
        if (!hasPlace) Logger.LogError(GetType().Name, "No available research slot found to drop a new loot-box");
        callback.Alive?.Invoke(hasPlace, playerProfile.RndProfile, rarity, GSExtensions.GetIntValue(data, Keys.UID.Value));
    }

    protected override void OnFailure(JSONNode? response)
    {
        if (IsRefused) callback.Alive?.Invoke(false, playerProfile.RndProfile, PartRarity.Regular, 0);
        else callback.Alive?.Invoke(false, null, PartRarity.None, -1);
    }
}
