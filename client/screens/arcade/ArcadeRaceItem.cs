using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>A race that the players' cars may not enter is locked.</summary>
public sealed class ArcadeRaceItem : IRaceItem
{
    [Authored] internal SceneObject _lock = null!;

    public ArcadeConfiguration? ArcadeConfiguration => Configuration as ArcadeConfiguration;
    public bool IsLocked { get; private set; }

    public void Initialize(SpriteDictionary thumbnails, Action<IRaceItem>? itemPressedCallback, MultiplayerCategoryConfiguration configuration, bool isLocked)
    {
        Initialize(thumbnails, itemPressedCallback, configuration);
        IsLocked = isLocked;
        _lock.SetActive(isLocked);
    }

    public override void OnItemPressed()
    {
        if (!IsLocked) base.OnItemPressed();
    }
}
