using System.Globalization;
using Zorvik.Network;

/// <summary>What the framework's earlier player profile owns.</summary>
public abstract class InventoryProfile : IProfile
{
    /// <summary>When the player last paid with real money.</summary>
    public DateTime LastRealTransactionDate { get; private set; }

    public void SetLastRealTransactionFromJSON(JSONNode? json) =>
        LastRealTransactionDate = Utils.TryParseDate(json.AsText, INetworkManager.DateFormat, CultureInfo.InvariantCulture);
}
