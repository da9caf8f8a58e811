using System.Text;
using Zorvik.Network;

namespace Network;

// Proves the sender's identity to the server, and the server's to the client.
public partial class QuorHttpRestRequest
{
    public override Dictionary<string, string> BuildHeaders(WebForm? requestForm)
    {
        if (_secureRequest.HasFlag(Security.Sign))
        {
            QuorHttpClient client = Client;
            SetCookie(
                QuorServer.Parameters.GeneralParamAuthSign.Value,
                ComputeSign(BuildFinalEndpoint(), SignedData(), client.AuthSecret, client.AuthLogin, client.AuthToken)
            );
            SetCookie(QuorServer.Parameters.LogAuthToken.Value, client.AuthToken ?? "");
            SetCookie(QuorServer.Parameters.LogAuthLogin.Value, client.AuthLogin ?? "");
            SetCookie(QuorServer.Parameters.SupportId.Value, client.SupportId);
            GenerateTimeStamp();
        }
        return base.BuildHeaders(requestForm);
    }

    public virtual void GenerateTimeStamp() => SetCookie(QuorServer.Parameters.GeneralParamAuthTimeStamp.Value, Client.GenerateTimeStamp());

    /// <summary>Returns the signature, or an empty text if an argument is null.</summary>
    public string ComputeSign(string? url, byte[]? data, string? authSecret, string? authLogin, string? authToken)
    {
        if (url is null || data is null || authSecret is null || authLogin is null || authToken is null)
        {
            Logger.LogError(GetType().Name, "Cannot compute sign because one of the parameters is null.");
            return "";
        }
        return RestSignature.Compute(authSecret, url, authLogin, authToken, data);
    }

    /// <summary>Returns whether the response contains the client's token. Also true if the request doesn't require the token.</summary>
    public bool CheckTokenValidity(HttpRequest httpRequest)
    {
        if (!_secureRequest.HasFlag(Security.Token))
            return true;
        string cookie = QuorServer.Parameters.LogAuthToken.Value;
        return httpRequest.Response.HasCookie(cookie) && httpRequest.Response.GetCookie(cookie) == Client.AuthToken;
    }

    /// <summary>Returns the bytes to sign: the binary parts, or the text fields if there are no binary parts.</summary>
    private byte[] SignedData()
    {
        if (HasBinaryData())
        {
            BinaryData.Sort();
            return [.. BinaryData.SelectMany(part => part.Contents)];
        }
        Fields.Sort();
        return Encoding.UTF8.GetBytes(string.Concat(Fields.Select(field => field.Value)));
    }
}
