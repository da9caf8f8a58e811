/*
 * Watches two picture objects and moves each active one into a slot that depends on whether the
 * other is active too. The first frame places them unconditionally; after that OnFrame compares
 * the active states with the pair stored by PlaceImages and places again only on a difference.
 */
namespace Zorvik.Kivo.UI;

/// <summary>Centres the image of a reward, or places two images side by side.</summary>
public sealed class RewardUIItemImagePlacer : Component
{
    [Authored]
    internal UiRect _positionSolo = null!;

    [Authored]
    internal UiRect _position1 = null!;

    [Authored]
    internal UiRect _position2 = null!;

    [Authored]
    internal SceneObject _oneGO = null!;

    [Authored]
    internal SceneObject _twoGO = null!;

    private (bool One, bool Two) _enabled;

    protected override void OnFirstFrame() => PlaceImages();

    protected override void OnFrame()
    {
        if (_enabled != (_oneGO.ActiveSelf, _twoGO.ActiveSelf))
            PlaceImages();
    }

    private void PlaceImages()
    {
        _enabled = (_oneGO.ActiveSelf, _twoGO.ActiveSelf);
        // With only one picture active, it goes to the solo slot, whichever it is; an inactive
        // picture keeps its old parent.
        if (_enabled.One)
            Fill(_oneGO, _enabled.Two ? _position1 : _positionSolo);
        if (_enabled.Two)
            Fill(_twoGO, _enabled.One ? _position2 : _positionSolo);
    }

    private static void Fill(SceneObject picture, UiRect place)
    {
        var rect = (UiRect)picture.Transform;
        rect.SetParent(place, keepWorldPlace: false);
        rect.LocalScale = Vector3.One;
        rect.Pivot = new Vector2(0.5f, 0.5f);
        rect.Stretch(0f, 0f, 0f, 0f);
    }
}
