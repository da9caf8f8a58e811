using System.Collections;
using SeasonalContent;

namespace Zorvik.UI;

/// <summary>A button beside the map that opens a car event. It slides in from the edge of the screen.</summary>
public sealed class CarEventButton : Component
{
    public enum State
    {
        Shown = 0,
        Hidden = 1,
    }

    /// <summary>Moves the button in and out.</summary>
    [Authored]
    internal RectTranslator _translateAnimation = null!;

    [Authored]
    internal Image _buttonBackground = null!;

    // Positions of the button without and with a banner.
    [Authored]
    internal UiRect _buttonOnlyAnchor = null!;

    [Authored]
    internal UiRect _discountPlusButtonAnchor = null!;

    private readonly ChampionshipDiapoLoader _background = new();
    private bool _isTransitioning;
    private State _state = State.Hidden;

    private static bool HasBanner => UIHeaderFinder.TryGetInstance?.Header?.DiscountBannerUIContainer is { ContainedMenuEnabled: true };

    /// <param name="phase">The event's current phase.</param>
    public void Init(SeasonalContentPhase phase, CarEventUISettings pictures)
    {
        UnloadImages();
        LoadImages(phase == SeasonalContentPhase.Preview ? pictures.TestDriveButton : pictures.CarEventButton);
        PlaceButton();
        SceneObject.EnableChildren(false);
    }

    public void ShowButton() => ChangeState(State.Shown);

    public void HideButton() => ChangeState(State.Hidden);

    /// <summary>Applies the state that was set while the button was inactive.</summary>
    protected override void OnEnable() => ChangeState(_state);

    protected override void OnDisable() => _isTransitioning = false;

    protected override void OnDestroy() => UnloadImages();

    private void ChangeState(State state)
    {
        _state = state;
        if (IsActiveAndEnabled)
            StartRoutine(Slide(state));
    }

    private IEnumerator Slide(State state)
    {
        while (_isTransitioning)
            yield return null;
        if (_state != state)
            yield break;
        _isTransitioning = true;
        if (state == State.Shown)
        {
            PlaceButton();
            SceneObject.EnableChildren(true);
            _translateAnimation.Play();
        }
        else
            _translateAnimation.PlayBack();
        yield return _translateAnimation.TotalTime;
        if (state == State.Hidden)
            SceneObject.EnableChildren(false);
        _isTransitioning = false;
    }

    private void PlaceButton() => Transform.Position = (HasBanner ? _discountPlusButtonAnchor : _buttonOnlyAnchor).Position;

    private void LoadImages(string picture) => _background.BeginLoadDiapoSprite(_buttonBackground, picture);

    private void UnloadImages() => _background.UnloadDiapoSprite();
}
