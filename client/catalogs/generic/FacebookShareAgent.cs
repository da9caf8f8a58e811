/*
 * Builds a Facebook post from the context settings and extra data that the base class stores, then
 * publishes it. Initialize, and SetExtraData for a championship, must therefore run before
 * Activate. Activate prepares the post first and either publishes at once or connects and
 * continues in OnConnected. The post waits in _sharingContainer meanwhile, and _facebookWaiter
 * tracks the modal waiting icon of the step in progress.
 */
using Analytics;
using MessageBoard;
using Social;
using SocialGameplay;
using Zorvik.Localization;
using Zorvik.Network;

namespace GameSettings;

/// <summary>
/// Publishes a post about a new level or a won championship on Facebook. Connects the player to Facebook first if necessary. The callback isn't
/// called if connecting fails or is cancelled.
/// </summary>
public sealed class FacebookShareAgent : ISocialNetworkIncentiveAgent
{
    private AsyncOperationWaiting? _facebookWaiter;
    private PublicationContainer? _sharingContainer;

    public override SocialType SocialType => SocialType.Facebook;
    /// <summary>
    /// Falls back to SocialNetworkLike as long as Initialize hasn't supplied any settings.
    /// </summary>
    public override SocialActionType ActionType => _contextSettings?.SocialActionType ?? SocialActionType.SocialNetworkLike;

    public override void Activate()
    {
        SocialGameplayManager? networks = SocialGameplayManager.TryGetInstance;
        _sharingContainer = networks == null ? null : MakePublication(networks);
        // Null if there is no manager or it generated no post. The caller then gets false at once,
        // before any waiter or connection.
        if (_sharingContainer is null)
        {
            InvokeCallback(false);
            return;
        }
        if (networks!.IsConnected(SocialType))
        {
            Publish();
            return;
        }
        ShowWaiter();
        networks.Connect(SocialType, OnConnected);
    }

    private PublicationContainer? MakePublication(SocialGameplayManager networks)
    {
        // Missing settings count as None, which has no post and throws in the switch. That is why
        // _contextSettings can't be null further down.
        PublicationContext type = _contextSettings?.PublicationContext ?? PublicationContext.None;
        (SocialCarouselContext context, string placeholder, string text) = type switch
        {
            PublicationContext.MediumImportant => (SocialCarouselContext.ChampionshipWon, "%%championshipName%%", $"{_data}"),
            PublicationContext.LevelUp => (SocialCarouselContext.LevelUp, "%%playerLevel%%", $"{QuorPlayerHelper.GetShownLevel()}"),
            _ => throw new NotImplementedException($"There are no posts about {type}"),
        };
        // The two lists are matched by position: on a level-up, the second placeholder,
        // %%playerLevel%%, goes with the shown level. Keep their order and length equal.
        return networks.GeneratePublication(
            type,
            context,
            _contextSettings!.PublicationUID,
            ["%%playerNickname%%", placeholder],
            [NicknameManager.Instance.RetrieveOwnName(), text]
        );
    }

    private void OnConnected(SocialType type, Result result)
    {
        // Must come before Publish, which puts a new waiter into _facebookWaiter; the old one
        // could then no longer be removed.
        HideWaiter();
        switch (result)
        {
            case Result.Success:
                // Reached only after a connection made here; a player who was already connected
                // goes straight to Publish and isn't counted.
                SocialGameplayManager.Instance.SendConnectionAnalytics(type, SocialConnectionContext.Share);
                Publish();
                break;
            case Result.Failed:
                GSSocialTools.ShowConnectionError(type);
                break;
        }
    }

    private void Publish()
    {
        ShowWaiter();
        SocialGameplayManager.Instance.Publish(_sharingContainer, result =>
        {
            HideWaiter();
            // Every result other than Success is reported as false.
            InvokeCallback(result == Result.Success);
        });
    }

    private void ShowWaiter() =>
        _facebookWaiter = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
            IconPosition.BottomRight,
            useAlpha: true,
            isModal: true,
            null
        );

    private void HideWaiter()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_facebookWaiter);
        _facebookWaiter = null;
    }
}
