using System.Collections;
using Zorvik.UI;
using Zorvik.UI.EventSystems;

namespace Map;

// Shortcuts to the performance shop, the league and the daily event.
public sealed partial class Map
{
    /// <summary>Seconds for which a button is held before its gauge appears.</summary>
    private const float HoldDelay = 0.3f;

    private Routine? _holdingProgressAnimationRoutine;

    private MapInfo? ShopInfo => MapUtils.GetMapInfoShop(MapInfoList);
    private MapInfo? LeagueInfo => MapInfoList.Find(static place => place.Type == MapInfo.MapInfoType.LeagueLandmark);
    private static bool IsHoldUsed => DeviceHelper.IsAppleTV() && !QuorPlayerHelper.IsInTutorial();

    public void InitShortcutMenuEvents()
    {
        if (ShortcutsMenu is not { } shortcuts)
            return;
        shortcuts.ButtonShopPressed += OnButtonShopShortcutPressed;
        shortcuts.ButtonLeaguePressed += OnButtonLeagueShortcutPressed;
        shortcuts.ButtonDailyEventPressed += OnButtonDailyEventShortcutPressed;
    }

    public void OnButtonShopShortcutPressed() => TryOpenPerformanceShop();

    public void OnButtonLeagueShortcutPressed() => TryOpenLeagueMenu();

    /// <summary>Opens the next daily event. If it isn't revealed yet, moves the camera there and reveals it instead.</summary>
    public void OnButtonDailyEventShortcutPressed()
    {
        if (FindNextDailyEvent() is not { DaridIcon: { } icon } today || !CanClickOnMapInfo(today))
            return;
        if (icon is UIMapDaridIconFlashEvent { IsRevealed: false })
            MoveCameraToMapInfo(_cameraFreeRoam, today);
        icon.ButtonPressed();
    }

    /// <summary>Selects the performance shop on the map, but doesn't open a menu. If the map has no performance shop, clears the selection.</summary>
    public void TryOpenPerformanceShop() => SelectedMapInfo = ShopInfo;

    public bool CanOpenPerformanceShop() => ShopInfo is { } shop && CanClickOnMapInfo(shop);

    public void TryOpenLeagueMenu()
    {
        if (CanOpenLeagueMenu())
            LeagueInfo!.DaridIcon?.ButtonPressed();
    }

    public bool CanOpenLeagueMenu() =>
        LeagueInfo is { IsLocked: false } league
        && CanClickOnMapInfo(league)
        && LeagueManager.TryGetInstance is not { LeagueMenu: not null }
        && LeagueManager.TryGetInstance?.IsMenuLoading() != true;

    public void OnBeginSubmitHold(HoldEventData data)
    {
        if (IsHoldUsed)
            _holdingProgressAnimationRoutine = StartRoutine(ShowHoldProgress());
    }

    public void OnSubmitLongHoldReady(HoldEventData data)
    {
        if (IsHoldUsed && FindHoldGauge() is (var button, { } gauge) && gauge._frontImage != null)
            gauge._frontImage.Sprite = button!.Sprites.Pressed;
    }

    public void OnSubmitLongHold(HoldEventData data)
    {
        if (IsHoldUsed)
            SelectedMapInfo = ShopInfo;
    }

    public void OnEndSubmitHold(HoldEventData data)
    {
        StopHoldRoutine();
        if (IsHoldUsed)
            FindHoldGauge().Gauge?.SceneObject.SetActive(false);
    }

    private void StopHoldRoutine()
    {
        if (_holdingProgressAnimationRoutine is { } running)
            StopRoutine(running);
        _holdingProgressAnimationRoutine = null;
    }

    private IEnumerator ShowHoldProgress()
    {
        for (float elapsed = Clock.FrameTime; elapsed < HoldDelay; elapsed += Clock.FrameTime)
            yield return null;
        FindHoldGauge().Gauge?.SceneObject.SetActive(true);
    }

    private (Button? Button, Gauge? Gauge) FindHoldGauge()
    {
        Button? button = ShopInfo?.DaridIcon?.SceneObject.GetComponentInChildren<Button>();
        return (button, button?.SceneObject.GetComponentInChildren<Gauge>(includeInactive: true));
    }
}
