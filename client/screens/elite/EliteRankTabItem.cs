using Zorvik.Kivo.Leaderboards;

namespace Zorvik.Kivo.Elite.UI;

/// <summary>The tab of an elite tier. Its name can have a different material while the tab is selected.</summary>
public sealed class EliteRankTabItem : RankTabItem
{
    // null for the font's default material.
    [Authored]
    internal Material? _standardMaterial;

    [Authored]
    internal Material? _eliteMaterial;

    public override void Select()
    {
        base.Select();
        RankText.Material = _eliteMaterial;
    }

    public override void Unselect()
    {
        base.Unselect();
        RankText.Material = _standardMaterial;
    }
}
