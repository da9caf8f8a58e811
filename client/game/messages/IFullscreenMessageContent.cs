namespace Zorvik.UI;

/// <summary>The content of one kind of full-screen message. It is displayed in a <see cref="UIFullscreenMessage"/>.</summary>
public abstract class IFullscreenMessageContent : IMenu
{
    [Authored]
    internal SpriteDictionary _sprites = new();

    public abstract void InitializeContent(IFullscreenMessage message);

    /// <summary>Called when the player closes the message without an answer.</summary>
    public virtual void CloseContent() { }

    public Sprite? GetSpriteByID(string id) => _sprites.GetSpriteByKey(id);
}
