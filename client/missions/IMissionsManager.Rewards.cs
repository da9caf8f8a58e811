using Purchase;
using Zorvik.Common.Player;

namespace Zorvik.Missions;

// A reward is a free purchase. The player can receive it once each time that the mission is started.
public abstract partial class IMissionsManager
{
    /// <summary>Requests a mission's reward. Missions without a reward simply end. Always calls the callback.</summary>
    protected virtual void CreditReward(IMission mission, IMission.RewardReceivedCallback? callback)
    {
        IsGettingReward = true;
        QuorPurchaseContext? context = mission.GetPurchaseContext();
        if (context is not null && !QuorPlayerHelper.IsContextAlreadyPossessed(context.GenerateContext()))
        {
            PurchaseHelper.SafePurchase(context, resultCallback: null, (success, rewards) =>
                OnRewardReceived(success, rewards, mission, callback)
            );
            return;
        }
        Logger.LogWarning(GetType().Name, $"Mission {mission.GenerateMissionDetailsString()}{(context is null ? " has no reward." : " ")}");
        OnRewardReceived(success: true, null, mission, callback);
    }

    /// <summary>Ends the mission if the request has succeeded; otherwise the reward can be requested again.</summary>
    protected virtual void OnRewardReceived(
        bool success,
        List<RewardList>? rewards,
        IMission mission,
        IMission.RewardReceivedCallback? callback
    )
    {
        IsGettingReward = false;
        if (!success)
            Logger.LogError(SceneObject.Name, "Unable to credit the reward.");
        IMission? next = success ? EndMission(mission, skipped: false) : null;
        callback?.Invoke(success, success ? rewards : null, next);
    }
}
