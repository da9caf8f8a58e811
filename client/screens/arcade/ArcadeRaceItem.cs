using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>A race in the list. It's locked if the players' cars aren't allowed in it.</summary>
public sealed class ArcadeRaceItem : IRaceItem
{
    [Authored]
    internal SceneObject _lock = null!;

    public ArcadeConfiguration? ArcadeConfiguration => Configuration as ArcadeConfiguration;
    public bool IsLocked { get; private set; }

    public void Initialize(
        SpriteDictionary thumbnails,
        Action<IRaceItem>? itemPressedCallback,
        MultiplayerCategoryConfiguration configuration,
        bool isLocked
    )
    {
        Initialize(thumbnails, itemPressedCallback, configuration);
        IsLocked = isLocked;
        _lock.SetActive(isLocked);
    }

    public override void OnItemPressed()
    {
        if (!IsLocked)
            base.OnItemPressed();
    }
}
