using QuorProfile;

namespace Zorvik.UI;

/// <summary>Shows an image of its car, and destroys the image when it's no longer needed.</summary>
public sealed class UIVehicleSelectorItem2D : UIVehicleSelectorItem
{
    [Authored]
    internal Image? _snapshotImage;

    public void Display()
    {
        RefreshLoaderIcon(false);
        if (_snapshotImage == null)
            return;
        _snapshotImage.Enabled = false;
        DropSprite();
        if (VehicleProfile is not null)
            VehicleSnapshotHelpers.LoadSnapshot(VehicleProfile, OnSpriteLoaded);
    }

    /// <summary>Shows the loaded image, unless the cell shows another car by now.</summary>
    public void OnSpriteLoaded(QuorVehicleProfile? vehicleProfile, Sprite? newSprite)
    {
        if (newSprite is null)
            return;
        if (_snapshotImage == null || !ReferenceEquals(vehicleProfile, VehicleProfile))
        {
            Destroy(newSprite);
            return;
        }
        RefreshLoaderIcon(true);
        DropSprite();
        _snapshotImage.Sprite = newSprite;
        _snapshotImage.Enabled = true;
    }

    protected override void OnDestroy()
    {
        DropSprite();
        base.OnDestroy();
    }

    private void DropSprite()
    {
        if (_snapshotImage == null || _snapshotImage.Sprite is not { } sprite)
            return;
        _snapshotImage.Sprite = null;
        Destroy(sprite);
    }
}
