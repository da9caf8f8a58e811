/*
 * Writes the colour of an Image into its material, with the alpha multiplied by that of the
 * enclosing canvas groups. Link runs on enabling and late in each frame. Its first call gathers
 * the image and the groups through Initialize; after that it writes only if the colour or the
 * alpha of a group has changed, which HasFaded detects while updating the stored values.
 */
namespace Zorvik.UI;

/// <summary>Copies the colour and opacity of an image to its material. Affects all objects with the same material.</summary>
public sealed class MaterialLinker : Component
{
    private static readonly PropertyId _color = "_Color";

    /// <summary>The canvas groups that contain the image, nearest first, as they were at initialisation.</summary>
    private readonly List<CanvasGroup> _canvasGroupList = [];
    private readonly List<float> _lastCanvasGroupValues = [];
    private Color _lastColor = new(0f, 0f, 0f, 0f);
    private Image? _image;
    private bool _isInit;

    protected override void OnEnable() => Link();

    protected override void OnLateFrame() => Link();

    private void Link()
    {
        if (!_isInit)
            Initialize();
        if (_image == null || _image.Material is not { } material)
            return;
        if (_image.Color.Equals(_lastColor) && !HasFaded())
            return;
        _lastColor = _image.Color;
        // With image alpha 0.8 and two groups at 0.5, the result is 0.8 * 0.5 * 0.5 = 0.2.
        float alpha = _lastColor.A;
        foreach (float value in _lastCanvasGroupValues)
            alpha *= value;
        material.SetColor(_color, _lastColor.WithAlpha(alpha));
    }

    private void Initialize()
    {
        _isInit = true;
        _image = GetComponent<Image>();
        // Climbs until the first parent that isn't a UiRect; groups above it don't count.
        for (Transform? place = Transform; place is UiRect; place = place.Parent)
        {
            if (place.SceneObject.GetComponent<CanvasGroup>() is not { } group)
                continue;
            _canvasGroupList.Add(group);
            _lastCanvasGroupValues.Add(group.Alpha);
        }
    }

    private bool HasFaded()
    {
        bool hasFaded = false;
        for (int i = 0; i < _canvasGroupList.Count; i++)
        {
            // A group that no longer exists is skipped and keeps its last alpha in the product.
            if (_canvasGroupList[i] == null || _canvasGroupList[i].Alpha == _lastCanvasGroupValues[i])
                continue;
            _lastCanvasGroupValues[i] = _canvasGroupList[i].Alpha;
            hasFaded = true;
        }
        return hasFaded;
    }
}
