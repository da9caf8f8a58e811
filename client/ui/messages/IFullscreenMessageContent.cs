namespace Zorvik.UI;

/// <summary>Displays one kind of message within the common frame.</summary>
public abstract class IFullscreenMessageContent : IMenu
{
    [Authored(Optional = true)] internal SpriteDictionary _sprites = new();

    public abstract void InitializeContent(IFullscreenMessage message);

    /// <summary>Called when the player closes the message without an answer.</summary>
    public virtual void CloseContent()
    {
    }

    public Sprite? GetSpriteByID(string id) => _sprites.GetSpriteByKey(id);
}
