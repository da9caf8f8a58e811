using SocialGameplay;

namespace Social;

/// <summary>The way to one social network.</summary>
public abstract class SocialAPI(SocialType apiType)
{
    public SocialType ApiType { get; } = apiType;

    public abstract bool IsConnected();
    public abstract void Connect(Action<Result> callback);
    public abstract void Publish(Publication publication, Action<Result> callback);
}
