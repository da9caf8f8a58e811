namespace Zorvik.UI;

/// <summary>Shows one kind of message within the frame that they all share.</summary>
public abstract class IFullscreenMessageContent : IMenu
{
    [Authored(Optional = true)] internal SpriteDictionary _sprites = new();

    public abstract void InitializeContent(IFullscreenMessage message);

    /// <summary>The player leaves the message without an answer.</summary>
    public virtual void CloseContent()
    {
    }

    public Sprite? GetSpriteByID(string id) => _sprites.GetSpriteByKey(id);
}
