using Zorvik.Kivo.Ads;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Player.Ads;

namespace Zorvik.Kivo.Shop;

/// <summary>Shows a notification for the shop while today's free pack is available.</summary>
public sealed class ShopNotificationsManager : Component
{
    /// <summary>Seconds.</summary>
    [Authored]
    internal float _refreshInterval = 1f;

    /// <summary>The notification for the free pack, on the shop's button.</summary>
    [Authored]
    internal SceneObject? _freePackNotification;

    private float _time;
    private bool? _isShown;

    /// <summary>Shows the notification while the player can watch the advert for the free pack, and hides it otherwise.</summary>
    public void CheckForFreePack()
    {
        if (
            KivoPlayerProfile.Current?.AdsProfile is not { } ads
            || MainMenuNavigator.TryGetInstance is not { } pages
            || !pages.HasPage(MainMenuPage.Shop)
        )
            return;
        bool isAvailable =
            ads.DailyGiftAd is { } gift
            && KivoAdsGameplayManager.TryGetInstance?.GetButtonStateBasedOnAdType(KivoAdType.DailyGift, gift)
                == KivoAdsGameplayManager.State.Ready;
        // Showing the notification again would restart the button's glow.
        if (_isShown == isAvailable)
            return;
        _isShown = isAvailable;
        if (isAvailable)
            pages.GetButton(MainMenuPage.Shop).ShowNumberedNotification(1);
        else
            pages.GetButton(MainMenuPage.Shop).HideNumberedNotification();
        if (_freePackNotification != null)
            _freePackNotification.SetActive(isAvailable);
        else
            Logger.LogWarning(GetType().Name, $"Free pack Notification is null, can't {(isAvailable ? "display" : "hide")}");
    }

    protected override void OnFirstFrame() => CheckForFreePack();

    protected override void OnFrame()
    {
        if (_time >= _refreshInterval)
        {
            CheckForFreePack();
            _time -= _refreshInterval;
        }
        _time += Clock.FrameTime;
    }
}
