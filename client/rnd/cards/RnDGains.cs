namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Says what the next level of a part brings, one line for each kind of points.</summary>
internal static class RnDGains
{
    /// <param name="lines">The parent of each comes and goes with it.</param>
    /// <param name="part">None empties them.</param>
    public static void Show(Label[] lines, PerformancePart? part, Func<int, string> write)
    {
        foreach (Label line in lines) line.Transform.Parent!.SceneObject.SetActive(false);
        if (part is null) return;
        RuntimePerformanceStats stats = part.CurrentStats, gains = part.GetUpgradeStats();
        int shown = 0;
        for (RnDPerformanceStat stat = RnDPerformanceStat.Power; stat <= RnDPerformanceStat.Starter; stat++)
        {
            if (stats[stat] <= 0 || gains[stat] <= 0) continue;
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
