using Social;
using Zorvik.Network;
using Zorvik.Serialization;

namespace GameSettings;

/// <summary>An action on a social network that the game suggests to the player, and its button.</summary>
public sealed class ISocialNetworkIncentive
{
    [DtdSerializeField]
    internal IncentiveType _type;

    // The names of the button's images.
    [DtdSerializeField]
    internal string _buttonNameNormal = "";

    [DtdSerializeField]
    internal string _buttonNamePressed = "";

    [DtdSerializeField]
    internal ISocialNetworkIncentiveAgent? _agent;

    public ISocialNetworkIncentive(IncentiveType type) => _type = type;

    public ISocialNetworkIncentive(ISocialNetworkIncentive? other)
    {
        if (other is null)
            return;
        _type = other._type;
        _buttonNameNormal = other._buttonNameNormal;
        _buttonNamePressed = other._buttonNamePressed;
        _agent = other._agent?.Clone();
    }

    public IncentiveType Type => _type;
    public string ButtonNameNormal => _buttonNameNormal;
    public string ButtonNamePressed => _buttonNamePressed;
    public ISocialNetworkIncentiveAgent? Agent => _agent;
}

/// <summary>Carries out a suggested action, and reports whether this succeeded.</summary>
public abstract class ISocialNetworkIncentiveAgent
{
    private protected IncentiveContextSettings? _contextSettings;
    private protected Action<bool>? _callback;
    private protected object? _data;

    public abstract SocialType SocialType { get; }
    public abstract SocialActionType ActionType { get; }

    public void Initialize(IncentiveContextSettings? contextSettings, Action<bool>? callback)
    {
        _contextSettings = contextSettings;
        _callback = callback;
    }

    /// <summary>Sets data for the text of a post, such as the name of the championship that the player has won.</summary>
    public void SetExtraData(object? data) => _data = data;

    public abstract void Activate();

    public virtual ISocialNetworkIncentiveAgent Clone() => (ISocialNetworkIncentiveAgent)MemberwiseClone();

    private protected void InvokeCallback(bool isDone)
    {
        _callback.Alive?.Invoke(isDone);
    }
}

/// <summary>Opens a page to follow. Opening it already counts as following.</summary>
public sealed class SocialNetworkFollowAgent : ISocialNetworkIncentiveAgent
{
    [DtdSerializeField]
    internal SocialType _socialType;

    [DtdSerializeField]
    internal string _socialNetworkURL = "";

    public override SocialType SocialType => _socialType;
    public override SocialActionType ActionType => SocialActionType.SocialNetworkLike;

    public override void Activate() => InvokeCallback(WebAddress.OpenPage(_socialNetworkURL));
}
