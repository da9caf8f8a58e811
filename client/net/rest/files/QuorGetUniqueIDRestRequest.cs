using System.Globalization;
using Zorvik.Network;

namespace Network;

/// <summary>Requests unused file IDs from the server that assigns them.</summary>
public sealed class QuorGetUniqueIDRestRequest() : QuorServiceRestRequest(ReadState.Write, Security.None, HttpTimeOut.Short)
{
    private const string EndPointName = "/ids/";
    private const string Id = "id";

    private int[] _uniqueIds = [];

    public int[] UniqueIds => _uniqueIds;

    /// <summary>The number of requested IDs.</summary>
    public int UniqueIdsCount { get; set; }

    public override bool Perform() =>
        HasFile(UniqueIdsCount > 0 ? this : null, "get unique id")
        && Perform(
            NetworkManager != null ? NetworkManager.UniqueIdServerApiUrl : "",
            EndPointName + UniqueIdsCount.ToString(CultureInfo.InvariantCulture)
        );

    protected override bool Read(HttpResponse response)
    {
        if (JSONNode.Parse(response.Content) is not JSONArray ids || ids.Count != UniqueIdsCount)
            return false;
        _uniqueIds = ids.Select(static entry => int.Parse(entry?[Id].AsText ?? "", NumberStyles.Integer, CultureInfo.InvariantCulture))
            .ToArray();
        return true;
    }
}
