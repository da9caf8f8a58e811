using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>A gallery that protects the road from falling rocks: a wall towards the mountain, pillars on the open side.</summary>
internal sealed partial class Scenery
{
    /// <summary>Blocks whose template has this in its name are dark inside.</summary>
    private const string TunnelName = "Tunnel";

    private const float GalleryHeight = 7.4f;
    private const float Bay = 8f;
    private const float BehindRail = 2.2f;

    /// <summary>Adds the gallery. It begins and ends in the middle of a block, because the game darkens and restores the light there.</summary>
    private void AddGallery()
    {
        if (_decor.Gallery is not { } gallery)
            return;
        SceneObject template = _root.Child(TunnelName);
        template.SetActive(false);
        for (int block = gallery.First; block <= gallery.Last; block++)
            _track.Blocks[block].RefModel.Versionning(template);

        int from = gallery.First * TrunkPoints + TrunkPoints / 2;
        int to = gallery.Last * TrunkPoints + TrunkPoints / 2;
        int every = _sides.Steps(Bay);
        for (int number = from; number < to; number += every)
            AddBay(number + every / 2);
        AddPortal(from);
        AddPortal(to);
    }

    private void AddBay(int number)
    {
        MeshBuilder solid = ExtrasAt(number).Solid;
        AddPassingSoundBehindBarrier(number, -1);
        (Matrix4x4 place, float left, float right) = Section(number);
        float middle = (left + right) * 0.5f;
        float width = right - left;
        // Keeps crags from growing through the walls.
        foreach (float x in new[] { left - 2f, right + 2f })
            _occupied.Add(place.MultiplyPoint3x4(new Vector3(x, 0f, 0f)));
        solid.Color = Color.FromHex(0x9A979C);
        Box(1.2f, GalleryHeight + 3f, Bay + 0.1f, left - 0.6f, GalleryHeight * 0.5f - 1f, 0f);
        Box(width + 2.4f, 0.9f, Bay + 0.1f, middle, GalleryHeight + 0.45f, 0f);
        Box(1.1f, GalleryHeight + 3f, 1.3f, right + 0.5f, GalleryHeight * 0.5f - 1f, 0f);
        solid.Color = Color.FromHex(0x7C7A80);
        Box(width + 1f, 0.5f, 0.7f, middle, GalleryHeight - 0.2f, 0f);

        // Stones and earth on the roof.
        solid.Color = _design.Landscape.Rock;
        Box(width * 0.8f, 1.2f, Bay + 0.1f, left + width * 0.36f, GalleryHeight + 1.3f, 0f);

        // Lamps along the wall.
        solid.Color = Palette.Sun;
        Box(0.25f, 0.3f, 2.4f, left + 0.2f, GalleryHeight - 1.6f, 0f);

        void Box(float wide, float high, float deep, float x, float y, float z) =>
            solid.Add(Shapes.Box(wide, high, deep), place * Matrix4x4.Translate(new Vector3(x, y, z)));
    }

    private void AddPortal(int number)
    {
        MeshBuilder solid = ExtrasAt(number).Solid;
        (Matrix4x4 place, float left, float right) = Section(number);
        solid.Color = Palette.Paper;
        Add(right - left + 4.6f, 2.2f, (left + right) * 0.5f, GalleryHeight + 1.1f);
        solid.Color = Palette.Signal;
        foreach (float x in new[] { left - 1.1f, right + 1.1f })
            Add(2.2f, GalleryHeight + 3f, x, GalleryHeight * 0.5f - 1f);

        void Add(float wide, float high, float x, float y) =>
            solid.Add(Shapes.Box(wide, high, 1.4f), place * Matrix4x4.Translate(new Vector3(x, y, 0f)));
    }

    /// <summary>Returns a transform in the middle of the road, and the offsets of the walls from the middle.</summary>
    private (Matrix4x4 Place, float Left, float Right) Section(int number)
    {
        float half = _road[number].HalfWidth + BehindRail;
        return (_sides.Place(number, 1, -_road[number].HalfWidth), -half - _sides.Barrier(number, -1), half + _sides.Barrier(number, 1));
    }
}
