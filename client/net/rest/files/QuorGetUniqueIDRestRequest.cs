using System.Globalization;
using Zorvik.Network;

namespace Network;

/// <summary>Asks the server of numbers for ids that no file has yet.</summary>
public sealed class QuorGetUniqueIDRestRequest() : QuorServiceRestRequest(ReadState.Write, Security.None, HttpTimeOut.Short)
{
    private const string EndPointName = "/ids/", Id = "id";

    private int _uniqueIdsCount;

    public int[] UniqueIds { get; private set; } = [];

    public bool Perform(int uniqueIdsCount)
    {
        _uniqueIdsCount = uniqueIdsCount;
        return Perform(NetworkManager != null ? NetworkManager.UniqueIdServerApiUrl : "",
            EndPointName + uniqueIdsCount.ToString(CultureInfo.InvariantCulture));
    }

    protected override bool Read(HttpResponse response)
    {
        if (JSONNode.Parse(response.Content) is not JSONArray ids || ids.Count != _uniqueIdsCount) return false;
        UniqueIds = [.. ids.Select(static entry => int.Parse(entry?[Id].AsText ?? "", NumberStyles.Integer, CultureInfo.InvariantCulture))];
        return true;
    }
}
