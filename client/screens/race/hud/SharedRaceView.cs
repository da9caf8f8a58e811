using Zorvik.Localization;

namespace Zorvik.UI.RaceHUD;

/// <summary>
/// Fits the HUD into the player's part of a shared screen. Also shows the player's final position, and the seconds left for the last driver.
/// </summary>
public sealed class SharedRaceView : Component, IRacerViewUI
{
    private const int Nothing = -1;
    private const int SecondsPerMinute = 60;

    [Authored]
    internal Canvas _canvas = null!;

    [Authored]
    internal Camera _hudCamera = null!;

    [Authored]
    internal RaceHudScaler _scaler = null!;

    [Authored]
    internal IUIRaceHud _hud = null!;

    [Authored]
    internal Label _message = null!;

    [Authored]
    internal SceneObject _messageBackground = null!;

    [Authored]
    internal SceneObject _nameBackground = null!;

    /// <summary>Reference resolution with half of the wanted width, because <see cref="RaceHudScaler"/> doubles it in local multiplayer.</summary>
    [Authored]
    internal Vector2 _referenceResolution = new(500f, 560f);

    private Racer? _racer;
    private int _shown = Nothing;

    public void Init(RacerView view)
    {
        bool isShared = view.ViewType is RacerViewType.Split_2 or RacerViewType.Split_3 or RacerViewType.Split_4;
        _hudCamera.SceneObject.SetActive(isShared);
        _messageBackground.SetActive(false);
        _nameBackground.SetActive(isShared);
        _racer = isShared ? view.Racer : null;
        if (!isShared)
            return;
        _hudCamera.Rect = view.SplitViewport;
        _canvas.Camera = _hudCamera;
        _canvas.Mode = CanvasMode.Camera;
        _scaler._scaler.ReferenceResolution = _referenceResolution;
        _scaler.SaveOriginalParameters();
        _scaler.CheckScale();
    }

    protected override void OnFrame()
    {
        if (_racer is not { RaceMode: { } race, TouchController: { } controls, Actor: { } car })
            return;
        int left = _hud.LastPlayerTimeLeft;
        bool isOver = race.IsRaceStarted && !controls.IsEngineRunning;
        bool isLast = race.IsRaceStarted && left < SecondsPerMinute;
        int value =
            isOver ? SecondsPerMinute + car.RaceRanking
            : isLast ? left
            : Nothing;
        if (value == _shown)
            return;
        _shown = value;
        _messageBackground.SetActive(value != Nothing);
        if (value != Nothing)
            _message.Text = isOver ? LocalizationTools.FormatOrdinal(car.RaceRanking) : $"{left}";
    }

    protected override void OnDestroy() => _racer = null;
}
