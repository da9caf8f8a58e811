using System.Text;

namespace Zorvik.Network;

/// <summary>Which parts of a message are compressed. Requests use only <see cref="Fields"/> or <see cref="Binaries"/>.</summary>
public enum HttpRequestCompressionMode
{
    None = 0,
    Fields = 1,
    Binaries = 2,
    All = 3,
}

/// <summary>Compresses a request before its form is built. A cookie names the compressed parts.</summary>
public static class HttpRequestCompressor
{
    public static void CompressRequest(HttpRequest request)
    {
        if (request.NetworkManager == null || !request.NetworkManager.GzipCompress)
            return;
        HttpRequestCompressionMode mode;
        if (request.HasBinaryData())
        {
            foreach (HttpBinaryData part in request.BinaryData)
            {
                byte[] packed = Gzip.Compress(part.Contents);
                request.BytesOutSaved += part.Contents.Length - packed.Length;
                part.Contents = packed;
            }
            mode = HttpRequestCompressionMode.Binaries;
        }
        else
        {
            if (!CompressParameters(request))
                return;
            mode = HttpRequestCompressionMode.Fields;
        }
        string cookie = Server.Parameters.Compressed.Value;
        if (!request.ContainsCookie(cookie))
            request.SetCookie(cookie, mode.ToString());
    }

    /// <summary>Replaces the parameters with a compressed binary part if that is shorter.</summary>
    private static bool CompressParameters(HttpRequest request)
    {
        string key = Server.Parameters.Parameter.Value;
        if (request.Fields.Find(field => field.Key == key) is not { } parameters)
            return false;
        byte[] text = Encoding.UTF8.GetBytes(parameters.Value);
        byte[] packed = Gzip.Compress(text);
        if (packed.Length >= text.Length)
            return false;
        request.AddBinaryData(key, packed);
        request.RemoveField(key);
        request.BytesOutSaved += text.Length - packed.Length;
        return true;
    }
}
