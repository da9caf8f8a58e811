namespace Zorvik.Network;

/// <summary>
/// The protocol of the club, a social network for the players of one host. The game posts a form, and the host responds with a JSON object.
/// </summary>
public static class ClubProtocol
{
    public const string Path = "/club";
    public const string PicturesPath = Path + "/pictures";

    // Fields of a request. The token isn't part of the path, because paths can end up in logs.
    public const string Method = "method";
    public const string RequestPath = "path";
    public const string Token = "accessToken";

    // A sign-in: the member's code, and what others see of the member.
    public const string Code = "secretCode";
    public const string IsNew = "isNew";
    public const string Name = "name";
    public const string Picture = "picture";

    /// <summary>The member's session with the backend. Only players with an account on the host can be members.</summary>
    public const string Session = "session";

    public const string Error = "error";
    public const string ErrorCode = "code";
    public const string ErrorMessage = "message";

    /// <summary>The error for an unknown token or code.</summary>
    public const int Unknown = 190;
    public const int NotFound = 803;

    /// <summary>The error for a player who isn't signed in to the host's backend. The player's club code may still be valid.</summary>
    public const int NoAccount = 102;

    public const int CodeLength = 12;
    public const int MaxNameLength = 40;

    /// <summary>Maximum size of a member's picture.</summary>
    public const int MaxPictureBytes = 256 * 1024;

    /// <summary>Characters for a code, without any that look alike.</summary>
    public const string CodeCharacters = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";

    /// <summary>Returns the typed code in upper case and without separators.</summary>
    public static string Clean(string code) => string.Concat(code.ToUpperInvariant().Where(char.IsAsciiLetterOrDigit));
}
