namespace Zorvik.Network;

/// <summary>Unpacks replies that say in a cookie that they are compressed.</summary>
public static class HttpResponseDecompressor
{
    public static void DecompressResponse(HttpRequest request, HttpResponse response)
    {
        if (!response.HasCookie(Server.Parameters.Compressed.Value)) return;
        byte[] packed = response.EngineHttpRequest!.Bytes;
        byte[] content = Gzip.Decompress(packed, request.MaxResponseBytes);
        response.SetDecompressed(content);
        request.BytesInSaved += content.Length - packed.Length;
    }
}
