namespace Zorvik.UI;

/// <summary>What new levels bring, in a list that moves by itself for those who can't drag it.</summary>
public sealed class LevelUpNewStuffPanel : Component
{
    /// <summary>One kind of new things.</summary>
    public sealed class BuildingCategoryGroupParameters
    {
        [Authored] internal bool _recreativeFurnitures; // Stored; nothing reads it.
        [Authored] internal string _localizedCategoryName = "";
        [Authored(Optional = true)] internal Sprite? _categorySprite;

        public bool RecreativeFurnitures => _recreativeFurnitures;
        public string LocalizedCategoryName => _localizedCategoryName;
        public Sprite? CategorySprite => _categorySprite;
    }

    [Authored(Optional = true)] internal ScrollView? _buildingsScroll;

    /// <summary>1 moves the whole list past in a few seconds.</summary>
    [Authored] internal float _mfiAutoScrollSpeedFactor = 1f;

    /// <summary>Seconds.</summary>
    [Authored] internal float _mfiDelayBeforeAutoScroll = 3f;

    public ScrollView? NewStuffRect => _buildingsScroll != null ? _buildingsScroll : null;
    public float MFIScrollSpeedFactor => _mfiAutoScrollSpeedFactor;
    public float MFIDelayBeforeAutoScroll => _mfiDelayBeforeAutoScroll;

    /// <summary>The list is the same for every level, and stays.</summary>
    public void EraseScrollRectContent()
    {
    }
}
