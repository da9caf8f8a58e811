namespace Zorvik.Network;

/// <summary>The way to the backend: questions, answers that come in a later frame, and messages that come unasked.</summary>
public interface IRequestLink
{
    /// <summary>The backend can be reached, or can't any more.</summary>
    event Action<bool>? AvailabilityChanged;

    /// <summary>Something that the backend says unasked: what it is, and its data.</summary>
    event Action<string, JSONNode>? MessageReceived;

    bool IsAuthenticated { get; }

    /// <summary>Shows other services of the same host who asks. Empty while nobody is signed in.</summary>
    string Session => "";

    /// <summary>Looks for the backend until it answers.</summary>
    void Connect(string address);

    /// <summary>Looks for the same backend anew, and signs the same player in.</summary>
    void Reconnect();

    /// <summary>Forgets who was signed in. Answers to open questions don't come any more.</summary>
    void Disconnect();

    /// <param name="onAnswer">Gets null when no answer came.</param>
    void Send(JSONClass request, Action<JSONNode?> onAnswer);
}
