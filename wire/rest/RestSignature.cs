using System.Security.Cryptography;
using System.Text;

namespace Zorvik.Network;

/// <summary>The signature of a request. Creating it requires the session's secret.</summary>
public static class RestSignature
{
    /// <summary>Returns the SHA-1 hash of all arguments together, in upper-case hexadecimal.</summary>
    /// <param name="path">The path after the server's root URL.</param>
    public static string Compute(string secret, string path, string login, string token, ReadOnlySpan<byte> data)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA1);
        hash.AppendData(Encoding.UTF8.GetBytes(secret + path + login + token));
        hash.AppendData(data);
        return Convert.ToHexString(hash.GetHashAndReset());
    }
}
