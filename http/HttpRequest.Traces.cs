using System.Diagnostics;
using System.Text;

namespace Zorvik.Network;

// Logs requests and responses in network debug mode. Log files can leave the device, so secrets are masked.
public partial class HttpRequest
{
    private string _fieldTrace = "";
    private string _callerTrace = "";

    public virtual void _PrintRequest()
    {
        var text = new StringBuilder().Append(this).Append('\n').Append("\nURL\n").Append(Url).Append('\n');
        if (Headers.Count > 0)
            AddHeaders(text, Headers);
        if (_fieldTrace.Length > 0)
            text.Append("\nFIELDS\n").Append(_fieldTrace);
        if (BinaryData.Exists(HasContent))
            text.Append("\nBINARIES\n");
        foreach (HttpBinaryData part in BinaryData)
        {
            if (HasContent(part))
                text.Append($"{part.Key} : {part.FileName} : {part.MimeType}\n");
        }
        if (_callerTrace.Length > 0)
            text.Append("\nCALLER\n").Append(_callerTrace);
        Logger.Log(GetType().Name, MakeReadable(text.ToString()));
    }

    public virtual void _PrintResponse() => Logger.Log(GetType().Name, ResponseTrace());

    protected string ResponseTrace()
    {
        var text = new StringBuilder().Append(this).Append(" RESPONSE \n");
        float allowed = NetworkManager != null ? NetworkManager.GetRequestTimeOut(this) : 0f;
        text.Append($"Start at {TimeStart} - End at {TimeEnd} - Duration : {Duration} / {allowed}sec \n");
        if (Response.IsFailed())
            text.Append($"Error : {Response.ErrorCode} : {Response.ErrorMessage}\n");
        if (Response.Headers.Count > 0)
            AddHeaders(text, Response.Headers).Append('\n');
        if (Response.IsSuccess() && Response.Content.Length > 0)
            text.Append("\nFIELDS\n").Append(Response.Content).Append('\n');
        return MakeReadable(text.ToString());
    }

    private static StringBuilder AddHeaders(StringBuilder text, Dictionary<string, string> headers)
    {
        text.Append("\nHEADERS\n");
        foreach ((string name, string value) in headers)
            text.Append($"{name} : {value}\n");
        return text;
    }

    /// <summary>Stores the fields for the log. Must be called before the compression, which replaces fields.</summary>
    private void TraceFields() => _fieldTrace = string.Concat(Fields.Select(field => $"{field.Key} : {field.Value}\n"));

    private void TraceCaller() => _callerTrace = new StackTrace(skipFrames: 2).ToString();

    private static string MakeReadable(string text) => LogSecrets.Mask(Server.Parameter.MakeReadable(text));
}
