using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Zorvik.Network;

/// <summary>
/// The address of another player's services, and the fingerprint of their certificate. No authority signs this certificate, so the game checks the
/// fingerprint.
/// </summary>
public sealed record ServerInvitation(string Host, int Port, string Fingerprint)
{
    /// <summary>Long enough that no other certificate can be made to match.</summary>
    private const int FingerprintBytes = 16;

    public static string FingerprintOf(X509Certificate certificate) =>
        Convert.ToHexStringLower(SHA256.HashData(certificate.GetRawCertData()).AsSpan(0, FingerprintBytes));

    public static bool TryParse(string text, [NotNullWhen(true)] out ServerInvitation? invitation)
    {
        invitation = null;
        string[] parts = text.Trim().Split('/');
        int end = parts[0].LastIndexOf(':');
        if (
            parts.Length != 2
            || end < 1
            || parts[1].Length != 2 * FingerprintBytes
            || !parts[1].All(char.IsAsciiHexDigit)
            || Uri.CheckHostName(parts[0][..end].Trim('[', ']')) == UriHostNameType.Unknown
            || !ushort.TryParse(parts[0][(end + 1)..], NumberStyles.None, CultureInfo.InvariantCulture, out ushort port)
        )
            return false;
        invitation = new ServerInvitation(parts[0][..end], port, parts[1].ToLowerInvariant());
        return true;
    }

    public bool Matches(X509Certificate? certificate) => certificate is not null && FingerprintOf(certificate) == Fingerprint;

    public override string ToString() => $"{Host}:{Port}/{Fingerprint}";
}
