/*
 * Multiplies the object's scale by the inverse of each change of the canvas scale. OnEnable stores
 * the object's scale, looks up the canvas and calls Fit, which OnFrame repeats if _checkOnUpdate
 * is set. The reference values and startScale belong together: Fit updates both.
 */
namespace Zorvik.UI;

/// <summary>Compensates changes of the canvas scale, so that an object keeps its size.</summary>
public sealed class UIResolutionScaler : Component
{
    public enum AspectMode
    {
        Proportional = 0,
        WidthControlsHeight = 1,
        HeightControlsWidth = 2,
    }

    // The canvas scale at which the object has its current size.
    [Authored]
    internal float _referenceResolutionX = 1f;

    [Authored]
    internal float _referenceResolutionY = 1f;

    [Authored]
    internal bool _checkOnUpdate;

    [Authored]
    internal AspectMode _aspectMode;

    private Vector3 startScale = Vector3.One;
    private Transform? _parentCanvas;

    /// <summary>
    /// Makes the present canvas scale the reference without resizing the object.
    /// </summary>
    public void SetToCurrentResolution()
    {
        FindCanvas();
        if (_parentCanvas == null)
            return;
        Vector3 scale = _parentCanvas.LocalScale;
        _referenceResolutionX = scale.X;
        _referenceResolutionY = scale.Y;
    }

    protected override void OnEnable()
    {
        startScale = Transform.LocalScale;
        FindCanvas();
        Fit();
    }

    protected override void OnFrame()
    {
        if (_checkOnUpdate)
            Fit();
    }

    private void FindCanvas()
    {
        if (_parentCanvas == null)
            _parentCanvas = GetComponentInParent<Canvas>(includeInactive: true)?.Transform;
    }

    private void Fit()
    {
        if (_parentCanvas == null)
            return;
        Vector3 scale = _parentCanvas.LocalScale;
        // The scale is 0 before the canvas was laid out.
        if (scale.X == 0f || scale.Y == 0f)
            return;
        if (scale.X == _referenceResolutionX && scale.Y == _referenceResolutionY)
            return;
        // If the reference is 1 and the canvas scale becomes 2, the factor is 0.5, and 0.5 * 2
        // keeps the visible size.
        float byWidth = _referenceResolutionX / scale.X;
        float byHeight = _referenceResolutionY / scale.Y;
        // Proportional corrects each axis by its own factor. The other modes use one factor for
        // both axes, which keeps the aspect ratio of the object's scale.
        startScale = new Vector3(
            startScale.X * (_aspectMode == AspectMode.HeightControlsWidth ? byHeight : byWidth),
            startScale.Y * (_aspectMode == AspectMode.WidthControlsHeight ? byWidth : byHeight),
            startScale.Z
        );
        Transform.LocalScale = startScale;
        // The next call must only compensate further changes; with the old reference, the same
        // factor would be applied again.
        _referenceResolutionX = scale.X;
        _referenceResolutionY = scale.Y;
    }
}
