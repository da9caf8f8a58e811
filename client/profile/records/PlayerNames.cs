namespace Zorvik.Common.Player;

/// <summary>Reads players' names from the backend.</summary>
internal static class PlayerNames
{
    /// <summary>Reads a name. The backend sends a capital dotted I as an escape sequence, which is replaced by the letter.</summary>
    public static string Read(string name) => name.Replace("\\u0130", "İ");
}
