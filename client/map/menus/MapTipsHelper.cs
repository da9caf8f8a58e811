/*
 * Queues message dialogs by their text key and fills the placeholders in their body. ShowTip and
 * ShowRewardTip both go through Queue, which returns null if there is no dialog manager. In that
 * case the replacements are skipped and nothing is shown.
 */
using System.Globalization;
using MessageBoard;

public enum MapTips
{
    ChooseRace_ChampionshipFinished = 0,
    ChooseRace_ChampionshipNotStarted = 1,
}

/// <summary>Shows messages about the map in dialogs.</summary>
public static class MapTipsHelper
{
    /// <summary>
    /// An unknown tip queues nothing and returns null, so callers must expect null both for that
    /// and for a missing dialog manager.
    /// </summary>
    public static ConfirmDialogData? ShowTip(MapTips tipType, string name)
    {
        ConfirmDialogData? dialog = tipType switch
        {
            MapTips.ChooseRace_ChampionshipFinished => Queue("CHAMPIONSHIP_FINISHED"),
            MapTips.ChooseRace_ChampionshipNotStarted => Queue("CHAMPIONSHIP_NOTAVAILABLE"),
            _ => null,
        };
        dialog?.AddReplacementString(DialogTextPart.Body, "%%championshipName%%", name);
        return dialog;
    }

    /// <summary>Lists the rewards, one per line.</summary>
    public static void ShowRewardTip(RewardList rewardList) =>
        Queue("REWARD_SHOWREWARDTIP")
            ?.AddReplacementString(
                DialogTextPart.Body,
                "%%rewardList%%",
                string.Concat(
                    rewardList.Rewards.Select(static reward =>
                        string.Create(CultureInfo.InvariantCulture, $"- {reward.Value} {reward.Type}\n")
                    )
                )
            );

    /// <summary>
    /// The dialog is already queued when it is returned. Callers add their replacements straight
    /// afterwards.
    /// </summary>
    internal static ConfirmDialogData? Queue(string dialog) =>
        ConfirmDialogManager.TryGetInstance?.QueueDialog(
            dialog,
            callback: null,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );
}
