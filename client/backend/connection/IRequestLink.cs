namespace Zorvik.Network;

/// <summary>The connection to the backend. Responses arrive in a later frame.</summary>
public interface IRequestLink
{
    /// <summary>Raised when the backend becomes reachable or unreachable.</summary>
    event Action<bool>? AvailabilityChanged;

    /// <summary>Raised for each message that isn't a response to <see cref="Send"/>. The arguments are the message's code and data.</summary>
    event Action<string, JSONNode>? MessageReceived;

    bool IsAuthenticated { get; }

    /// <summary>Identifies the player to other services of the same host. Empty while no player is signed in.</summary>
    string Session => "";

    /// <summary>Tries to reach the backend until it responds.</summary>
    void Connect(string address);

    /// <summary>Tries to reach the same backend again, and signs the same player in.</summary>
    void Reconnect();

    /// <summary>Signs the player out. Open requests no longer get a response.</summary>
    void Disconnect();

    /// <param name="onAnswer">Gets null if there was no response.</param>
    void Send(JSONClass request, Action<JSONNode?> onAnswer);
}
