namespace Zorvik.UI;

/// <summary>
/// A list of the kinds of rewards that players can get for a new level. Scrolls automatically for players with a keyboard or gamepad, because these
/// can't drag it.
/// </summary>
public sealed class LevelUpNewStuffPanel : Component
{
    /// <summary>One kind of reward.</summary>
    public sealed class BuildingCategoryGroupParameters
    {
        [Authored]
        internal bool _recreativeFurnitures; // Stored; nothing reads it.

        [Authored]
        internal string _localizedCategoryName = "";

        [Authored]
        internal Sprite? _categorySprite;

        public bool RecreativeFurnitures => _recreativeFurnitures;
        public string LocalizedCategoryName => _localizedCategoryName;
        public Sprite? CategorySprite => _categorySprite;
    }

    [Authored]
    internal ScrollView? _buildingsScroll;

    /// <summary>1 scrolls through the whole list in a few seconds.</summary>
    [Authored]
    internal float _mfiAutoScrollSpeedFactor = 1f;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _mfiDelayBeforeAutoScroll = 3f;

    public ScrollView? NewStuffRect => _buildingsScroll.Alive;
    public float MFIScrollSpeedFactor => _mfiAutoScrollSpeedFactor;
    public float MFIDelayBeforeAutoScroll => _mfiDelayBeforeAutoScroll;

    /// <summary>Does nothing, because the list is the same for every level.</summary>
    public void EraseScrollRectContent() { }
}
