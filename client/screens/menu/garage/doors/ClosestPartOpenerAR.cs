using DeduzazovudIrad;
using Zorvik.Inputs;
using Zorvik.Localization;

namespace Zorvik.Vehicle;

/// <summary>Shows players without a pointer which button opens the part in view.</summary>
public sealed class ClosestPartOpenerAR : Component
{
    public enum IconVisibility
    {
        Shown = 0,
        Hidden = 1,
    }

    // Placeholders for the gamepad button and for the key.
    private const string Button = "%%alternativeMenu2Command%%";
    private const string KeyboardPlaceholder = "%%alternativeMenu3Command%%";

    private const float ToggleSeconds = 1f;
    private const float SearchRadius = 2.5f;
    private const float SearchDistance = 10f;

    [Authored]
    internal CameraCloseUp _closeUpCamera = null!;

    [Authored]
    internal Label _iconText = null!;

    /// <summary>In pixels.</summary>
    [Authored]
    internal Vector2 _overlayOffset;

    [Authored]
    internal Vector3 _worldLocalOffset;

    [Authored]
    internal float _updatePeriod = 0.33f;

    [Authored]
    internal float _minimumAlpha = 0.2f;

    private PartOpener? _focusedOpener;

    /// <summary>The icon on the handle of the focused part.</summary>
    private PartOpenerIcon? _focusedOpenerIcon;
    private float _sinceSearch = float.MaxValue;

    public PartOpener? FocusedOpener => _focusedOpener.Alive;

    /// <summary>Searches per second.</summary>
    public float UpdateFrequency
    {
        get => 1f / _updatePeriod;
        set => _updatePeriod = 1f / MathF.Max(float.Epsilon, value);
    }

    public IconVisibility Visibility => _iconText.SceneObject.ActiveSelf ? IconVisibility.Shown : IconVisibility.Hidden;

    private static bool IsOnPad => MultiplatformInputsUIManager.TryGetInstance?.HasControl(InputActionType.AlternativeMenu2) != false;

    /// <summary>Opens or closes the part in view.</summary>
    /// <returns>false if there is no part in view, or if the player can't use it now.</returns>
    public bool ToggleFocused()
    {
        if (FocusedOpener is not { Interactable: true } part)
            return false;
        if (part.CurrentOpenState == PartOpener.State.Closed)
            part.OpenOverTime(ToggleSeconds);
        else
            part.CloseOverTime(ToggleSeconds);
        return true;
    }

    protected override void OnLateFrame()
    {
        _sinceSearch += Clock.UnscaledFrameTime;
        if (_sinceSearch >= _updatePeriod)
        {
            _sinceSearch = 0f;
            _focusedOpener = InputManager.UsesSelection ? FindClosestOpener() : null;
            _focusedOpenerIcon = _focusedOpener?.HandleCollider?.Transform.GetComponentInChildren<PartOpenerIcon>();
            _iconText.SceneObject.SetActive(_focusedOpener is not null);
            if (_focusedOpener is not null)
                _iconText.Text = LocalizationTools.ReplaceCommands(IsOnPad ? Button : KeyboardPlaceholder, null);
        }
        if (FocusedOpener is not { HandleCollider: { } handle } opener || CameraManager.MainFrameCurrentCamera is not { } eye)
            return;
        Vector3 place = eye.WorldToScreenPoint(handle.Transform.TransformPoint(_worldLocalOffset));
        _iconText.Transform.Position = new Vector3(place.X + _overlayOffset.X, place.Y + _overlayOffset.Y, 0f);
        float alpha = _focusedOpenerIcon != null ? _focusedOpenerIcon.Alpha : 1f;
        _iconText.Color = _iconText.Color.WithAlpha(MathF.Max(alpha, opener.Interactable ? _minimumAlpha : 0f));
    }

    protected override void OnDisable()
    {
        _focusedOpener = null;
        _focusedOpenerIcon = null;
        if (_iconText != null)
            _iconText.SceneObject.SetActive(false);
    }

    /// <summary>Returns the part whose handle faces the camera most directly. Only considers parts near the centre of the screen.</summary>
    private PartOpener? FindClosestOpener()
    {
        if (_closeUpCamera.TargetTransform is not { } target || CameraManager.MainFrameCurrentCamera is not { } eye)
            return null;
        Ray ray = eye.ScreenPointToRay(new Vector2(Screen.Width, Screen.Height) * 0.5f);
        PartOpener? best = null;
        float lowest = 0f;
        foreach (PartOpener opener in target.GetComponentsInChildren<PartOpener>())
        {
            if (opener.HandleCollider is not { } handle)
                continue;
            Vector3 way = handle.Transform.Position - ray.Origin;
            float along = Vector3.Dot(way, ray.Direction);
            float score = Vector3.Dot(ray.Direction, opener.Transform.TransformDirection(opener.HandlePullDirection));
            bool isOutOfView = along < 0f || along > SearchDistance || (way - ray.Direction * along).Length > SearchRadius;
            if (isOutOfView || score >= lowest)
                continue;
            best = opener;
            lowest = score;
        }
        return best;
    }
}
