namespace Zorvik.Common.Player;

/// <summary>Names of players, as they come from the backend.</summary>
internal static class PlayerNames
{
    /// <summary>It sends a capital I with a dot as an escape.</summary>
    public static string Read(string name) => name.Replace("\\u0130", "İ");
}
