namespace Zorvik.Common.Player;

/// <summary>Reads players' names from the backend.</summary>
internal static class PlayerNames
{
    /// <summary>Reads a name. The backend sends the letter İ as an escape sequence.</summary>
    public static string Read(string name) => name.Replace("\\u0130", "İ");
}
