using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>A race or championship in a list, with its image.</summary>
public abstract class IRaceItem : Component
{
    [Authored]
    internal Image _thumbnail = null!;

    [Authored]
    internal Label? _name;

    private Action<IRaceItem>? _itemPressedCallback;

    public MultiplayerCategoryConfiguration? Configuration { get; private set; }

    public void Initialize(
        SpriteDictionary thumbnails,
        Action<IRaceItem>? itemPressedCallback,
        MultiplayerCategoryConfiguration configuration
    )
    {
        _itemPressedCallback = itemPressedCallback;
        Configuration = configuration;
        if (_name != null)
            _name.Text = configuration.GetName();
        _thumbnail.Sprite = thumbnails.GetSpriteByKey(configuration.ThumbnailSpriteIdentifier);
    }

    // Bound to the button.
    public virtual void OnItemPressed() => _itemPressedCallback?.Invoke(this);
}
