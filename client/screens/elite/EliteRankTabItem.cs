using Zorvik.Kivo.Leaderboards;

namespace Zorvik.Kivo.Elite.UI;

/// <summary>A tier of the elite league, whose name shines while it is chosen.</summary>
public sealed class EliteRankTabItem : RankTabItem
{
    // None for the font's own.
    [Authored(Optional = true)] internal Material? _standardMaterial, _eliteMaterial;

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
