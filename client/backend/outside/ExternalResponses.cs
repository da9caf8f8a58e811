namespace Zorvik.Network;

/// <summary>Evaluates responses of external services. Some report an error only in the text.</summary>
internal static class ExternalResponses
{
    private const string ErrorCode = "errorCode";
    private const string Message = "message";

    public static bool GetHttpResponse(WebTransfer transfer, string tag)
    {
        bool isGood = transfer is { IsNetworkError: false, Status: >= 200 and <= 299 };
        JSONNode? response = JSONNode.Parse(transfer.Text);
        string? message = transfer.IsNetworkError ? transfer.Error : response?[isGood ? ErrorCode : Message]?.ToString();
        if (message is not null)
            isGood = false;
        string report = isGood ? "Request succeeded !" : "Request failed !";
        report += $"\nUrl : {transfer.Address}\nError code : {(HttpStatus)transfer.Status} ({transfer.Status})";
        if (message is not null)
            report += $"\nMessage : {message}";
        if (isGood)
            Logger.Log(tag, report);
        else
            Logger.LogError(tag, report);
        return isGood;
    }
}
