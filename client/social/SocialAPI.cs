using SocialGameplay;

namespace Social;

/// <summary>The way to one social network.</summary>
public abstract class SocialAPI(SocialType apiType)
{
    public SocialType ApiType { get; } = apiType;

    /// <summary>How the network calls the player; known once it is connected.</summary>
    public virtual string UserName => "";

    /// <summary>Answers by what the network shows the game's services who the player is: their names for it and its texts. None when it can't.</summary>
    public virtual void ProveIdentity(Action<JSONClass?> callback) => callback(null);

    /// <summary>Whether the player likes a page there. Networks without pages never answer.</summary>
    public virtual void GetPageLike(string pageId, Action<Result, bool> callback)
    {
    }

    /// <summary>The player is no longer signed in there.</summary>
    public virtual void Close()
    {
    }

    public abstract bool IsConnected();
    public abstract void Connect(Action<Result> callback);
    public abstract void Publish(Publication publication, Action<Result> callback);
}
