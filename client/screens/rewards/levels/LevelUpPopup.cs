using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.UI;

/// <summary>The window of a new level. Going back collects the rewards, too.</summary>
public sealed class LevelUpPopup : PopupWidget
{
    public override void OnBack() => KivoXpLevelUpRewardsWidget.TryGetInstance?.OnCollectButtonClick();
}
