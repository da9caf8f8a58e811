namespace Zorvik.Network;

/// <summary>Decompresses the responses that a cookie marks as compressed.</summary>
public static class HttpResponseDecompressor
{
    public static void DecompressResponse(HttpRequest request, HttpResponse response)
    {
        if (!response.HasCookie(Server.Parameters.Compressed.Value))
            return;
        byte[] packed = response.EngineHttpRequest!.Bytes;
        byte[] content = Gzip.Decompress(packed, request.MaxResponseBytes);
        response.SetDecompressed(content);
        request.BytesInSaved += content.Length - packed.Length;
    }
}
