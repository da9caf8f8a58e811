/*
 * Runs one highlight of a cloud as a state machine that goes from None through Show, Showed and
 * Hide to Hidden. MapClouds creates the object, starts it with one of the two Begin methods, calls
 * Update each frame and drops it once IsHidden is true. Update drives both the timer that can end
 * the highlight and the fade that moves and tints the cloud. The constructor switches the
 * materials to the transparent shader, and the end of the hide switches them back and empties the
 * lists, so an object serves for one highlight.
 */
using Zorvik.UI;

namespace Map;

/// <summary>Lifts and tints a cloud, and shows the championships below it.</summary>
public sealed class MapCloudHighlight
{
    public enum State
    {
        None = 0,
        Show = 1,
        Showed = 2,
        Hide = 3,
        Hidden = 4,
    }

    private readonly List<Material> _materialList = [];
    private readonly List<Material> _opaqueMaterialList = [];
    private readonly List<MapInfo> _champToFadeList = [];
    private readonly InterpolationTimer _interpolationColor = new();
    private readonly Color _baseColor = Color.White;
    private readonly Color _fullColor;
    private readonly AnimationCurve? _fadeCurve;
    private readonly Transform? _cloudTransform;
    private readonly Vector3 _cloudInitPosition;
    private readonly Shader? _opaqueShader;

    // In seconds and metres.
    private readonly float _fadeDuration = 1f;
    private readonly float _maxDuration = 1f;
    private readonly float _moveDistance = 0.5f;
    private readonly float _minHoldDuration = 0.3f;

    /// <summary>
    /// This value makes BeginAnim do nothing until the constructor has found a renderer and set
    /// None.
    /// </summary>
    private State _state = State.Show;
    private float _maxTimer;
    private float _totalTime;
    private bool _animAuto;
    private Map? _map;

    public MapCloudHighlight(Map map, SceneObject cloud, int zoneUniqueId, MapParameters mapParameters)
    {
        ZoneUniqueId = zoneUniqueId;
        _map = map;
        // Without a renderer there is nothing to animate.
        if (cloud.GetComponentInChildren<Renderer>(includeInactive: true) is not { } renderer)
            return;
        _cloudTransform = cloud.Transform;
        _cloudInitPosition = _cloudTransform.LocalPosition;
        _fullColor = mapParameters.CloudHighlightColor;
        _fadeCurve = mapParameters.CloudFadeCurve;
        _fadeDuration = mapParameters.CloudHighlightFadeDuration;
        _maxDuration = mapParameters.CloudHighlightMaxDuration;
        _moveDistance = mapParameters.CloudHighlightMoveDistance;
        _minHoldDuration = mapParameters.CloudHighlightMinHoldDuration;
        _maxTimer = _maxDuration;
        foreach (Material? material in renderer.Materials)
            if (material is not null)
                _materialList.Add(material);
        // Has to be looked up before UseAlphaShader replaces the opaque shader, or
        // RestoreMaterials would have nothing to put back.
        _opaqueShader = _materialList.FindLast(static material => material.Shader.Name == MapClouds.OpaqueShaderName)?.Shader;
        MapClouds.UseAlphaShader([.. _materialList], nameof(MapCloudHighlight), _opaqueMaterialList);
        _state = State.None;
    }

    public int ZoneUniqueId { get; }

    public void BeginAnim()
    {
        if (_state != State.None || _animAuto)
            return;
        _totalTime = 0f;
        Show();
    }

    public void BeginAnimAutoHide()
    {
        _totalTime = 0f;
        _animAuto = true;
        Show();
    }

    /// <summary>Hides the highlight, or lets it end by itself if it has just started.</summary>
    public void ForceHide()
    {
        if (_animAuto)
            return;
        // An early call only makes the highlight automatic, and Update hides it when _maxTimer
        // runs out. With a minimum of 0.3 s and a maximum of 1 s, a call at 0.2 s hides it at
        // about 1 s, and a call at 0.5 s hides it at once.
        if (_totalTime <= _minHoldDuration)
            _animAuto = true;
        else if (_state is not (State.Hide or State.Hidden))
            Hide();
    }

    public bool IsHidden() => _state == State.Hidden;

    public void Update()
    {
        _totalTime += Clock.FrameTime;
        // The timer reaches zero once per Show, so Hide isn't restarted each frame. Without
        // _animAuto the highlight stays until ForceHide.
        if (_maxTimer > 0f)
        {
            _maxTimer = MathF.Max(0f, _maxTimer - Clock.FrameTime);
            if (_maxTimer == 0f && _animAuto)
                Hide();
        }
        // `is null` tests the bare reference, which is unset if there was no renderer; `== null`
        // also respects an equality operator of the type.
        if (!_interpolationColor.IsActive() || _cloudTransform is null || _cloudTransform == null)
            return;
        _interpolationColor.Update();
        float part = _fadeCurve!.Evaluate(_interpolationColor.GetValue());
        // Starts from the resting position each frame, so the lift doesn't add up. At part 0.5,
        // with a distance of 0.5 m and a highlight alpha of 0.4, the cloud is 0.25 m up and its
        // alpha is 0.7.
        _cloudTransform.LocalPosition = _cloudInitPosition + Vector3.Up * (part * _moveDistance);
        Color color = Color.Lerp(_baseColor, _fullColor, part);
        foreach (Material material in _materialList)
        {
            material.Color = color;
            material.SetFloat(MapClouds.Fade, color.A);
        }
        if (_interpolationColor.IsActive())
            return;
        if (_state == State.Show)
            _state = State.Showed;
        if (_state != State.Hide)
            return;
        _cloudTransform.LocalPosition = _cloudInitPosition;
        RestoreMaterials();
        // Waits for the end of the fade, so that the championships stay visible while their icons
        // animate.
        ShowChampionships(enable: false);
        _state = State.Hidden;
    }

    public void Delete()
    {
        _materialList.Clear();
        _opaqueMaterialList.Clear();
        _champToFadeList.Clear();
        _map = null;
    }

    private void Show()
    {
        _state = State.Show;
        _interpolationColor.Start(_fadeDuration, way: true);
        _maxTimer = _maxDuration;
        _champToFadeList.Clear();
        // Hide uses this list too, so the championships that fade out are those that were shown.
        // It is empty if the map has no entry for the zone.
        _champToFadeList.AddRange(_map?.MapInfoList.Find(place => place.UniqueID == ZoneUniqueId)?.Childrens ?? []);
        ShowChampionships(enable: true);
        FadeChampionships(fadeIn: true);
    }

    private void Hide()
    {
        _state = State.Hide;
        _interpolationColor.Start(_fadeDuration, way: false);
        _maxTimer = 0f;
        FadeChampionships(fadeIn: false);
    }

    private void RestoreMaterials()
    {
        if (_opaqueShader is { } opaque)
        {
            // Covers the materials that UseAlphaShader changed, not those that were transparent
            // before. The queue was changed with the shader, so both go back.
            foreach (Material material in _opaqueMaterialList)
                if (material.Shader.Name == MapClouds.AlphaShaderName)
                {
                    material.Shader = opaque;
                    material.Queue = opaque.Queue;
                }
        }
        _materialList.Clear();
        _opaqueMaterialList.Clear();
    }

    private void ShowChampionships(bool enable)
    {
        foreach (MapInfo championship in _champToFadeList)
        {
            if (championship == null || (enable && !championship.CanBeVisible))
                continue;
            championship.Visible = enable;
            championship.VisibilityMarker = enable;
            if (enable)
                championship.DaridIcon?.UpdateUI2DPosition();
        }
    }

    private void FadeChampionships(bool fadeIn)
    {
        foreach (MapInfo championship in _champToFadeList)
        {
            if (championship == null)
                continue;
            if (fadeIn)
            {
                championship.Visible = true;
                championship.VisibilityMarker = true;
            }
            if (championship.DaridIcon is not UIMapDaridIconChampionship icon)
                continue;
            if (fadeIn)
                icon.AnimPreviewShow();
            else
                icon.AnimPreviewHide();
        }
    }
}
