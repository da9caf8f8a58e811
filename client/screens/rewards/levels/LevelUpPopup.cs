using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.UI;

/// <summary>The window of a new level. Nobody leaves it without what the level brings.</summary>
public sealed class LevelUpPopup : PopupWidget
{
    public override void OnBack() => KivoXpLevelUpRewardsWidget.TryGetInstance?.OnCollectButtonClick();
}
