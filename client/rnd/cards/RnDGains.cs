namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Shows what the next level of a part adds, with one line for each stat.</summary>
internal static class RnDGains
{
    /// <param name="lines">One label for each line. The parents of unused labels are hidden.</param>
    /// <param name="part">Null hides all lines.</param>
    public static void Show(Label[] lines, PerformancePart? part, Func<int, string> write)
    {
        foreach (Label line in lines)
            line.Transform.Parent!.SceneObject.SetActive(false);
        if (part is null)
            return;
        RuntimePerformanceStats stats = part.CurrentStats;
        RuntimePerformanceStats gains = part.GetUpgradeStats();
        int shown = 0;
        for (RnDPerformanceStat stat = RnDPerformanceStat.Power; stat <= RnDPerformanceStat.Starter; stat++)
        {
            if (stats[stat] <= 0 || gains[stat] <= 0)
                continue;
            if (shown == lines.Length)
            {
                Log.Error("there should be maximum 2 stats affected!");
                return;
            }
            lines[shown].Text = write(gains[stat]);
            lines[shown++].Transform.Parent!.SceneObject.SetActive(true);
        }
    }
}
