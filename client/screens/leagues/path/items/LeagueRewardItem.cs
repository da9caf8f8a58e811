/*
 * Holds what the reward items share: an optional title, which SetTitle skips without a label, and
 * the asset loader, which Initialize must set before an item requests its pictures.
 */
namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>One of the rewards that a league unlocks.</summary>
public abstract class LeagueRewardItem : Component
{
    [Authored]
    internal Label? _title;

    private LeaguePathAssetLoader? _assetLoader;

    public Label? Title => _title.Alive;
    public LeaguePathAssetLoader? AssetLoader => _assetLoader.Alive;

    public virtual void SetTitle(string title)
    {
        if (_title != null)
            _title.Text = title;
    }

    public void Initialize(LeaguePathAssetLoader assetLoader) => _assetLoader = assetLoader;
}
