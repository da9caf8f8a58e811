using DeduzazovudIrad;
using Map;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Graphics;
using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>The icons of the world map. They are cloned from a template for each type, or taken from a pool.</summary>
public sealed partial class UIMapDaridIconMenu : UIDaridIconMenu
{
    /// <summary>
    /// Height of the point from which <see cref="FindCenteredIcon"/> searches for the nearest icon. 0 is the screen's centre, -0.5 its bottom edge.
    /// </summary>
    private const float ReferenceHeight = -0.2f;

    /// <summary>Labels with a lower opacity can't be pressed.</summary>
    private const float MinPressableAlpha = 0.5f;

    [Authored]
    internal bool _use3dCanvas;

    [Authored]
    internal bool _useRacePools = true;

    [Authored]
    internal bool _useLinePool = true;

    [Authored]
    internal bool _useChampionshipPool = true;

    [Authored]
    internal ClipPlayer? _animShake;

    // Glow colours of single-player championships by class.
    [Authored]
    internal Color _glowColorA;

    [Authored]
    internal Color _glowColorB;

    [Authored]
    internal Color _glowColorC;

    [Authored]
    internal Color _glowColorD;

    /// <summary>Icon scale of completed and locked single-player championships. The curve's input is the screen's diagonal in inches.</summary>
    [Authored]
    internal AnimationCurve _completeSoloScaleByScreenSizeCurve = new();

    /// <summary>Parent of the map's cursor.</summary>
    [Authored]
    internal UiRect? _cursorParent;

    private float _smallerChampionshipScale = -1f;
    private CameraFreeRoam? _cameraFreeRoam;

    public ClipPlayer? AnimShake => _animShake.Alive;
    public bool Use3dCanvas => _use3dCanvas;
    public bool UseChampionshipPools => _useChampionshipPool;
    public AnimationCurve CompleteSoloScaleByScreenSizeCurve => _completeSoloScaleByScreenSizeCurve;
    public UiRect? CursorParent => _cursorParent.Alive;

    public override float GetCameraDistance() => GetCameraFreeRoam()?.CurrentDistance ?? 0f;

    public override float GetCameraDistanceRatio() => WorldCamera?.GetComponent<CameraFreeRoam>()?.CurrentDistanceRatio ?? 0f;

    public CameraFreeRoam? GetCameraFreeRoam()
    {
        if (_cameraFreeRoam == null)
            _cameraFreeRoam = (GameManager.TryGetInstance?.CurrentGameMode as global::Map.Map)?.CameraFreeRoam;
        return _cameraFreeRoam;
    }

    public Color GetChampionshipSoloColor(ChampionshipSolo? championship) =>
        championship switch
        {
            { VehicleClasses.Count: > 0 } => GetGlow(championship.VehicleClasses.GetByte(0)),
            { VehicleSubClasses.Count: > 0 }
                when Catalog.ClassesBySubClass.TryGetValue(championship.VehicleSubClasses.GetByte(0), out Class whole) => GetGlow(whole),
            _ => Color.White,
        };

    public float GetSmallerChampionshipScale()
    {
        if (_smallerChampionshipScale < 0f)
            _smallerChampionshipScale = _completeSoloScaleByScreenSizeCurve.Evaluate(GraphicsQualityManager.ComputeScreenPhysicalSize());
        return _smallerChampionshipScale;
    }

    /// <summary>Selects the icon of a place. Only works on the map itself and in an open championship.</summary>
    public void ForceSelection(MapInfo? targetInfo)
    {
        if (targetInfo?.DaridIcon is not { } icon || icon == null)
            return;
        if (MenuContext.MenuContextManager.GetLastNonModalContext() is MapUIMenuContext or MenuContextChampionship)
            ForceSelectable(icon.SceneObject);
    }

    /// <summary>Selects an icon if keys or a gamepad are used and nothing is selected.</summary>
    /// <param name="preferred">Null for the most central icon.</param>
    internal void SelectIfNone(SceneObject? preferred)
    {
        if (
            InputManager.UsesSelection
            && EventSystem.Current is { } events
            && (events.Selected == null || !events.Selected.ActiveInHierarchy)
        )
            ForceSelectable(preferred ?? GetFirstSelectable());
    }

    public override SceneObject? GetFirstSelectable() => FindCenteredIcon()?.SceneObject ?? base.GetFirstSelectable();

    /// <summary>Returns the icon nearest to a point slightly below the screen's centre.</summary>
    public UIMapDaridIcon? FindCenteredIcon()
    {
        if (Canvas is not { } canvas)
            return null;
        var reference = new Vector3(0f, ReferenceHeight * canvas.UiRect.Rect.Height, 0f);
        UIMapDaridIcon? nearest = null;
        float best = float.MaxValue;
        foreach (UIDaridIcon candidate in CurrentIcons)
        {
            if (candidate is not UIMapDaridIcon icon || icon.MapInfo is { NoInteraction: true })
                continue;
            if (icon.Selectable is not { } selectable)
            {
                Logger.LogWarning(GetType().Name, $"There's no selectable on this icon : {icon.Name}, you must add one");
                continue;
            }
            if (
                icon._rootRectTransform == null
                || icon.ButtonNormal is not { } button
                || !icon.SceneObject.ActiveInHierarchy
                || !selectable.IsInteractable()
                || !icon.IsBoundsOnScreen()
            )
                continue;
            Bounds bounds = UITools.CalculateRelativeRectTransformBounds(canvas.Transform, button.Transform);
            float distance = Vector3.Distance(reference, bounds.ClosestPoint(reference));
            if (distance < best)
            {
                nearest = icon;
                best = distance;
            }
        }
        return nearest;
    }

    /// <summary>
    /// Returns the frontmost icon whose label is at this point. Labels ignore pointers, so that players can also drag the map there.
    /// </summary>
    public UIMapDaridIcon? FindNameUnder(Vector2 screenPoint)
    {
        UIMapDaridIcon? found = null;
        int front = -1;
        foreach (UIDaridIcon candidate in CurrentIcons)
        {
            if (
                candidate is not UIMapDaridIcon { TextFadeGroup: { Alpha: >= MinPressableAlpha } name, ButtonNormal: { } button } icon
                || !name.SceneObject.ActiveInHierarchy
                || !button.IsInteractable()
                || name.GetComponent<Graphic>() is not { } plate
                || plate.Depth <= front
                || !UiPoint.IsInside(plate.UiRect, screenPoint, camera: null)
            )
                continue;
            found = icon;
            front = plate.Depth;
        }
        return found;
    }

    protected override void _OnGamepadConnected(InputDevice device)
    {
        base._OnGamepadConnected(device);
        // In an open championship, the championship's context selects a race.
        if (MenuContext is MapUIMenuContext && IsInteractable)
            SelectIfNone(null);
    }

    protected override void OnDestroy()
    {
        UninitializePools();
        _soloLines.Clear();
        _cameraFreeRoam = null;
        base.OnDestroy();
    }

    private Color GetGlow(Class vehicleClass) =>
        vehicleClass switch
        {
            Class.A => _glowColorA,
            Class.B => _glowColorB,
            Class.C => _glowColorC,
            Class.D => _glowColorD,
            _ => Color.White,
        };
}
