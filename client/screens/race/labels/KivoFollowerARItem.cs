using Vehicle;
using static IOpponentAR;

namespace Zorvik.Kivo.Race.UI;

/// <summary>The marker of a car behind the player, with position, driver and gap.</summary>
public sealed class KivoFollowerARItem : Component
{
    private const float MaxShownGap = 100f;
    private const string DefaultValue = "-";
    private const string ZeroGapText = "  +0.00";
    private const string EmptyGapText = "   -   ";

    [Authored]
    internal Label _rankText = null!;

    [Authored]
    internal Label _racerTagText = null!;

    [Authored]
    internal Label _gapText = null!;

    [Authored]
    internal Image _teamColorImage = null!;

    [Authored]
    internal Image _arrowImage = null!;

    [Authored]
    internal CanvasGroup _group = null!;

    [Authored]
    internal SceneObject? _rivalObject;

    /// <summary>Half the width and half the height of the ellipse on which the markers are placed.</summary>
    [Authored]
    internal Vector2 _ovalRadii = new(640f, 420f);

    /// <summary>Upper left corner of the area with buttons, relative to the centre of the view. Markers stay outside this area.</summary>
    [Authored]
    internal Vector2 _buttons = new(float.MaxValue, float.MinValue);

    /// <summary>The radii for the cockpit view.</summary>
    [Authored]
    internal Vector2 _cockpitOvalRadii = new(640f, 420f);

    private readonly char[] _rankStr = [.. "  "];
    private readonly char[] _gapStr = [.. "        "];
    private KivoFollowerAR _manager = null!;
    private KivoFollowerARItem[] _itemToNotOverlap = [];
    private State _state = State.Disabled;
    private float _fadeTime;
    private float _fadeTarget;
    private bool _overlap;
    private bool _isRival;

    public int Index { get; private set; } = -1;
    public Actor? Follower { get; private set; }
    public bool IsRival => _isRival;

    /// <param name="items">All markers, including this one.</param>
    public void Init(KivoFollowerAR container, int index, KivoFollowerARItem[] items)
    {
        _manager = container;
        Index = index;
        _itemToNotOverlap = items;
        Reset();
    }

    public void Reset()
    {
        Follower = null;
        _state = State.Disabled;
        _group.Alpha = 0f;
        _rankText.Text = _racerTagText.Text = _gapText.Text = DefaultValue;
        _teamColorImage.Color = Color.White;
        SetRival(false);
    }

    public void SetRival(bool isRival)
    {
        _isRival = isRival;
        if (_rivalObject != null)
            _rivalObject.SetActive(isRival);
    }

    public void ChangeFollower(Actor? actor)
    {
        Follower = actor;
        if (actor is null)
        {
            if (_state is State.Enabled or State.FadingIn)
                Fade(State.FadingOut, _manager.BaseAlpha);
            return;
        }
        _racerTagText.Text = Label.WithoutTags(RetrieveNickname(actor));
        if (_manager.PilotMatching.TryGetValue(actor, out KivoRacerPilot? pilot))
            _teamColorImage.Color = pilot.TeamColor;
        float alpha = _manager.ComputeItemAlpha(UpdateItem());
        if (_state is State.FadingOut or State.Disabled)
            Fade(State.FadingIn, alpha);
    }

    /// <summary>Updates the marker. Returns the car's distance behind the player in metres, or -1 if there is no car.</summary>
    public float UpdateItem()
    {
        UpdateFade();
        if (Follower is not { } follower)
            return -1f;
        float distance = _manager.ComputeDistanceToFollower(follower.RacingLineDistance);
        NoAllocStringHelper.EmptyString(_rankStr);
        NoAllocStringHelper.FormatNumber(_rankStr, follower.RaceRanking);
        _rankText.SetText(_rankStr);
        WriteGap(KivoFollowerAR.ComputeGapToFollower(distance));
        PlaceArrow(follower);
        UpdateOverlap();
        SetArrowAlpha(distance);
        if (_state == State.Enabled)
            _group.Alpha = _manager.ComputeItemAlpha(distance);
        if (_overlap)
            _group.Alpha = 0f;
        return distance;
    }

    private void SetArrowAlpha(float distance) => _arrowImage.SetAlpha(_manager.ProcessArrowAlpha(distance));

    private void Fade(State state, float target)
    {
        _state = state;
        _fadeTime = 0f;
        _fadeTarget = target;
    }

    private void UpdateFade()
    {
        if (_state is not (State.FadingIn or State.FadingOut))
            return;
        _fadeTime += Clock.FrameTime;
        float share = Maths.Clamp01(_fadeTime / _manager.FadeDuration);
        _group.Alpha = _fadeTarget * (_state == State.FadingIn ? share : 1f - share);
        if (share >= 1f)
            _state = _state == State.FadingIn ? State.Enabled : State.Disabled;
    }

    /// <param name="gap">In seconds.</param>
    internal void WriteGap(float gap)
    {
        if (gap is <= 0f or >= MaxShownGap)
        {
            _gapText.SetText(gap <= 0f ? ZeroGapText : EmptyGapText);
            return;
        }
        int hundredths = Math.Min((int)MathF.Round(gap % 1f * 100f), 99);
        int seconds = (int)gap;
        bool isLong = seconds > 9;
        _gapStr[0] = ' ';
        _gapStr[1] = isLong ? '+' : ' ';
        _gapStr[2] = isLong ? (char)('0' + seconds / 10) : '+';
        _gapStr[3] = (char)('0' + seconds % 10);
        _gapStr[4] = '.';
        _gapStr[5] = (char)('0' + hundredths / 10);
        _gapStr[6] = (char)('0' + hundredths % 10);
        _gapText.SetText(_gapStr.AsSpan(0, 7));
    }

    /// <summary>Places the marker in the direction of the car: a car behind on the left is marked at the bottom left.</summary>
    private void PlaceArrow(Actor follower)
    {
        if (_manager.Player is not { } player)
            return;
        Vector3 way = player.Transform.InverseTransformDirection(follower.Transform.Position - player.Transform.Position);
        float length = MathF.Sqrt(way.X * way.X + way.Z * way.Z);
        if (length < 0.01f)
            return;
        Vector2 direction = new(way.X / length, way.Z / length);
        Vector2 reach = _manager.IsCockpitView ? _cockpitOvalRadii : _ovalRadii;
        // Markers never move to the upper half of the view, even if the car has just passed the player.
        Vector2 place = new(direction.X * reach.X, MathF.Min(0f, direction.Y * reach.Y));
        if (place.X > _buttons.X && place.Y < _buttons.Y)
            place = new Vector2(_buttons.X, -reach.Y);
        ((UiRect)Transform).AnchoredPosition = place;
        _arrowImage.Transform.LocalEulerAngles = new Vector3(0f, 0f, MathF.Atan2(direction.Y, direction.X) * Maths.ToDegrees);
    }

    /// <summary>Hides this marker if it overlaps the marker of the rival or of a closer car.</summary>
    private void UpdateOverlap()
    {
        _overlap = false;
        if (_isRival)
            return;
        float place = ((UiRect)Transform).AnchoredPosition.X;
        foreach (KivoFollowerARItem other in _itemToNotOverlap)
            if (HasPriority(other) && MathF.Abs(((UiRect)other.Transform).AnchoredPosition.X - place) < _manager.OverlapDistance)
                _overlap = true;
    }

    private bool HasPriority(KivoFollowerARItem other) =>
        other != this && other.Follower is not null && (other.Index < Index || other.IsRival);
}
