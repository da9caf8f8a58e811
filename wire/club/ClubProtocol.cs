namespace Zorvik.Network;

/// <summary>How games ask the club of their host: a posted form, answered by a JSON object.</summary>
public static class ClubProtocol
{
    public const string Path = "/club", PicturesPath = Path + "/pictures";

    // A question. The token has a field of its own, since addresses are logged and repeated.
    public const string Method = "method";
    public const string Question = "path";
    public const string Token = "accessToken";

    // Whoever signs in shows his code, and how others see him.
    public const string Code = "secretCode";
    public const string IsNew = "isNew";
    public const string Name = "name";
    public const string Picture = "picture";

    /// <summary>Session of the member's game with the backend: only who has an account on the host is a member.</summary>
    public const string Session = "session";

    public const string Error = "error";
    public const string ErrorCode = "code";
    public const string ErrorMessage = "message";

    /// <summary>The error of a token, or a code, that isn't known.</summary>
    public const int Unknown = 190;
    public const int NotFound = 803;

    /// <summary>The player isn't signed in. His code may be good all the same.</summary>
    public const int NoAccount = 102;

    public const int CodeLength = 12, MaxNameLength = 40;

    /// <summary>Size that a member's picture may have.</summary>
    public const int MaxPictureBytes = 256 * 1024;

    /// <summary>Letters for a code: none that look alike.</summary>
    public const string CodeCharacters = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";

    /// <summary>The code as it was typed, without what sets its parts off.</summary>
    public static string Clean(string code) => string.Concat(code.ToUpperInvariant().Where(char.IsAsciiLetterOrDigit));
}
