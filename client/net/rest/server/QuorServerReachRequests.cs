using System.Text;
using Zorvik.Network;

namespace Network;

/// <summary>Checks whether an address responds. The request contains no data of the player.</summary>
public class QuorServerAvailableRestRequest() : QuorServiceRestRequest(ReadState.Read, Security.None, HttpTimeOut.Normal)
{
    protected override bool NeedsPrivateRoot => false;

    public bool Perform(string serverUrl) => Perform(serverUrl, "");
}

/// <summary>Checks whether the internet can be reached. The request isn't part of the statistics.</summary>
public sealed class QuorServerPingRestRequest : QuorServerAvailableRestRequest
{
    private const int MaxTraceLength = 43;

    public override bool Perform()
    {
        IgnoreStats = true;
        return Perform(NetworkManager != null ? NetworkManager.InternetConnectionTestTarget : "");
    }

    public override void _PrintResponse()
    {
        string trace = ResponseTrace();
        Logger.Log(GetType().Name, trace[..Math.Min(trace.Length, MaxTraceLength)]);
    }

    protected override bool Read(HttpResponse response)
    {
        response.MultiPartParser?.DebugPrint();
        return true;
    }
}

/// <summary>Sends any request to any server, and returns the response as text.</summary>
public sealed class QuorServerCustomRestRequest() : QuorServiceRestRequest(ReadState.Write, Security.None, HttpTimeOut.Long)
{
    private bool _isForOthers;
    private string _reponseContent = "";

    public string ReponseContent => _reponseContent;

    // Unsigned requests to other servers may be sent without encryption, because they contain no data of the player.
    protected override bool NeedsPrivateRoot => !_isForOthers || _secureRequest != Security.None;

    public bool Perform(string basePoint, string endPoint, Security security)
    {
        _isForOthers = true;
        _secureRequest = security;
        return Perform(basePoint, endPoint);
    }

    public bool Perform(string endPoint, string? action, JSONNode? parameter, Security security)
    {
        _secureRequest = security;
        if (parameter is not null)
            SetParameter(parameter);
        return Perform(ClientRoot, endPoint, action);
    }

    protected override bool Read(HttpResponse response)
    {
        if (response is { IsMultiPart: true, MultiPartParser: { } parts })
            parts.DebugPrint();
        else
            _reponseContent = response.Content;
        return true;
    }
}

/// <summary>Sends a log file to the game's operators.</summary>
public sealed class QuorUploadLogFileRestRequest() : QuorServiceRestRequest(ReadState.Write, Security.None, HttpTimeOut.Long)
{
    public bool Perform(string fileName, string fileContent)
    {
        QuorFileUploaderRestRequest.AddUpload(
            this,
            fileName,
            IFileCategory.LogFile,
            uniqueId: fileName,
            updateVersionNumber: false,
            Encoding.UTF8.GetBytes(fileContent)
        );
        return Perform(ClientRoot, QuorServer.EndPoints.FileUploadEndPoint, QuorServer.Actions.FileUploadAction);
    }
}
