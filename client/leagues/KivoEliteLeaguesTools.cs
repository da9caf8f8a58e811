namespace Zorvik.Kivo.Tools;

/// <summary>What screens say about the tiers of the elite league.</summary>
public static class KivoEliteLeaguesTools
{
    private static readonly string[] _icons = [TextIcon.ELITE_1, TextIcon.ELITE_2, TextIcon.ELITE_3, TextIcon.ELITE_4];

    /// <summary>The sign of a tier from 1 to 4, for texts.</summary>
    /// <param name="isTinted">In the colour of the text around it.</param>
    public static string GetEliteIcon(int eliteLeagueTier, bool isTinted)
    {
        if (eliteLeagueTier < 1 || eliteLeagueTier > _icons.Length)
        {
            Logger.Log(nameof(KivoEliteLeaguesTools), $"Elite League {eliteLeagueTier} have no icon");
            return "";
        }
        string icon = _icons[eliteLeagueTier - 1];
        return isTinted ? icon.Insert(icon.LastIndexOf('>'), " tint") : icon;
    }
}
