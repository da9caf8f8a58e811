using System.Collections;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Slides elements out of view on pages that need the space.</summary>
public sealed class MainMenuGarageAnimation : Component
{
    [Authored]
    internal UIMainMenu _mainMenu = null!;

    /// <summary>Buttons of the pages on which the elements are visible.</summary>
    [Authored]
    internal MainMenuNavigatorButton[] _allowedButtons = [];

    [Authored]
    internal MovableElement[] _movableElements = [];

    /// <summary>Keeps the elements visible while they slide out of a page that has already closed.</summary>
    [Authored]
    internal Afterimage? _page;

    /// <summary>Duration in seconds for any distance.</summary>
    [Authored]
    internal float _maxTranslationDuration = 2f;

    [Authored]
    internal AnimationCurve _translationCurve = AnimationCurve.Smooth((0f, 0f), (1f, 1f));

    private MainMenuNavigatorButton? _currentButton;
    private Routine? _translationEffect;

    // 0 is in, 1 is out.
    private float _currentInOutCoefficient;
    private float _targetOutCoefficient;

    /// <summary>An element with its two positions.</summary>
    [Storable]
    public sealed class MovableElement
    {
        [Authored]
        internal Transform _elementTransform = null!;

        [Authored]
        internal Vector3 _inElementLocalPosition;

        [Authored]
        internal Vector3 _outElementLocalPosition;
    }

    protected override void OnFirstFrame()
    {
        _currentButton = _mainMenu._navigator.FocusedButton;
        _mainMenu.NavigatorFocusChangedEvent += OnNavigatorFocusChanged;
        _mainMenu.ForcePlayerGarageAwayEvent += OnForcePlayerGarageAway;
    }

    protected override void OnDestroy()
    {
        if (_mainMenu == null)
            return;
        _mainMenu.NavigatorFocusChangedEvent -= OnNavigatorFocusChanged;
        _mainMenu.ForcePlayerGarageAwayEvent -= OnForcePlayerGarageAway;
    }

    protected override void OnLateFrame()
    {
        if (_page is not { } page)
            return;
        bool isOpen = page.SceneObject.ActiveInHierarchy;
        float goal = isOpen ? 0f : 1f;
        if (goal != (_translationEffect is { IsDone: false } ? _targetOutCoefficient : _currentInOutCoefficient))
            StartTranslation(goal);
        page.IsShown = !isOpen && _currentInOutCoefficient < 1f;
    }

    private void OnNavigatorFocusChanged(MainMenuNavigatorButton? button)
    {
        _currentButton = button;
        StartTranslation(Array.IndexOf(_allowedButtons, button) >= 0 ? 0f : 1f);
    }

    /// <summary>
    /// Slides the elements back when the player leaves the search for an opponent. When the search starts, OnLateFrame slides them out.
    /// </summary>
    private void OnForcePlayerGarageAway(bool forceAway, float effectRatio)
    {
        if (!forceAway)
            OnNavigatorFocusChanged(_currentButton);
    }

    private void StartTranslation(float desiredTargetInOutCoefficient)
    {
        if (_translationEffect is not null)
            StopRoutine(_translationEffect);
        _targetOutCoefficient = desiredTargetInOutCoefficient;
        _translationEffect = StartRoutine(TranslateRoutine());
    }

    private IEnumerator TranslateRoutine()
    {
        if (_currentInOutCoefficient == _targetOutCoefficient)
            yield break;
        float start = _currentInOutCoefficient;
        float way = _targetOutCoefficient - start;
        for (float timer = Clock.UnscaledFrameTime; timer < _maxTranslationDuration; timer += Clock.UnscaledFrameTime)
        {
            _currentInOutCoefficient = start + way * _translationCurve.Evaluate(timer / _maxTranslationDuration);
            SetElementsPositions();
            yield return null;
        }
        _currentInOutCoefficient = _targetOutCoefficient;
        SetElementsPositions();
    }

    private void SetElementsPositions()
    {
        foreach (MovableElement element in _movableElements)
            if (element._elementTransform != null)
            {
                element._elementTransform.LocalPosition = Vector3.LerpUnclamped(
                    element._inElementLocalPosition,
                    element._outElementLocalPosition,
                    _currentInOutCoefficient
                );
            }
    }
}
