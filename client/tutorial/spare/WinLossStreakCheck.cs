using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.UI;

namespace Zorvik.Kivo.Tutorial;

public sealed class WinLossStreakCheckData : TutorialConditionData
{
    [Authored]
    internal bool _isWinStreak = true;

    [Authored]
    internal int _streakCount = 1;

    public override TutorialConditionType ConditionType => TutorialConditionType.WinLossStreak;

    public override TutorialCondition CreateTutorialCondition() => new WinLossStreakCheck(_isWinStreak, _streakCount);
}

/// <summary>Met when the player is at most one race away from the given streak.</summary>
public sealed class WinLossStreakCheck(bool isWinStreak, int streakCount) : TutorialCondition(TutorialConditionType.WinLossStreak)
{
    public override void CheckCondition()
    {
        if (KivoPlayerProfile.Current is not { } player)
            return;
        int streak = player.Ranking.WinLoseStreak;
        bool isLongEnough = isWinStreak ? streak >= streakCount - 1 : streak <= 1 - streakCount;
        // Other popups come first.
        if (
            isLongEnough
            && PopupManager.TryGetInstance?.CurrentPopupWidget is null
            && LevelUpHandler.TryGetInstance?.LevelUpMessageMenuContainer is not { ContainedMenuEnabled: true }
            && KivoNewsletterSubscribeWidget.TryGetInstance?.IsNewsletterPopupActive() != true
        )
            Latch();
        base.CheckCondition();
    }
}
