using Zorvik.Kivo.Leaderboards;

namespace Zorvik.Notifications;

/// <summary>A condition for asking the player for permission to send notifications, for example a lost rank.</summary>
[Storable]
public abstract class PushPromptCondition
{
    protected const string Time = "%%time%%";

    private const string PlayerName = "%%playerNickname%%";

    [Authored]
    internal string _promptUID = "";

    [Authored]
    internal string _dialogUID = "";

    private Action<PushPromptCondition, bool>? _promptConditionFulfilledEvent;

    public string PromptUID
    {
        get => _promptUID;
        set => _promptUID = value;
    }

    /// <summary>The dialog with the question.</summary>
    public string DialogUID
    {
        get => _dialogUID;
        set => _dialogUID = value;
    }

    protected static (string, string) OwnName => (PlayerName, NicknameManager.TryGetInstance?.RetrieveOwnName() ?? "");

    /// <param name="conditionFulfilledEvent">Called when the condition is fulfilled, with whether to ask the player immediately.</param>
    public virtual void ConnectToObservable(Action<PushPromptCondition, bool> conditionFulfilledEvent) =>
        _promptConditionFulfilledEvent = conditionFulfilledEvent;

    public virtual void DisconnectFromObservable() => _promptConditionFulfilledEvent = null;

    /// <summary>Returns the placeholders in the question, each with its text.</summary>
    public abstract List<(string Reserved, string Replacement)> RetrieveReplacementStrings();

    protected void Fulfill() => _promptConditionFulfilledEvent?.Invoke(this, false);
}

/// <summary>Fulfilled when the player has lost a rank on a leaderboard.</summary>
public sealed class PvPEventPushPromptCondition : PushPromptCondition
{
    public override void ConnectToObservable(Action<PushPromptCondition, bool> conditionFulfilledEvent)
    {
        base.ConnectToObservable(conditionFulfilledEvent);
        IBoard.BoardLostRank += OnRankLost;
    }

    public override void DisconnectFromObservable()
    {
        base.DisconnectFromObservable();
        IBoard.BoardLostRank -= OnRankLost;
    }

    public override List<(string, string)> RetrieveReplacementStrings() => [OwnName];

    private void OnRankLost(IBoard eventBoard, int previousRank, int newRank) => Fulfill();
}

/// <summary>A prompt that is requested by its UID.</summary>
public sealed class SpecificPushPrompt : PushPromptCondition
{
    private List<(string, string)> _replacementStrings = [];

    public void SetReplacementStrings(List<(string, string)> replacementStrings) => _replacementStrings = replacementStrings;

    public override List<(string, string)> RetrieveReplacementStrings() => _replacementStrings;
}
