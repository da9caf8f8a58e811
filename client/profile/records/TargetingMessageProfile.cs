using System.Globalization;
using SeasonalContent;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace QuorProfile;

/// <summary>Which of the game's own messages the player has seen, the last one at the end.</summary>
public class TargetingMessageProfile : IProfile
{
    private const char MessagesSeparator = '#', InnerSeparator = '|';

    /// <param name="TriggerCount">How often it was shown.</param>
    public sealed record TargetingMessage(string MessageId, DateTime MessageReceivedDate, int TriggerCount)
    {
        public override string ToString() =>
            string.Create(CultureInfo.InvariantCulture, $"{MessageId}{InnerSeparator}{MessageReceivedDate.ToBinary()}");
    }

    public List<TargetingMessage> MessagesReceived { get; set; } = [];

    /// <summary>The smallest date before the first.</summary>
    public DateTime LastMessageReceivedTime { get; set; } = DateTime.MinValue;

    public bool HasReceivedAnyMessage() => LastMessageReceivedTime != DateTime.MinValue;

    public void AddNewMessageReceived(string messageId)
    {
        int count = FindReceivedMessage(messageId)?.TriggerCount ?? 0;
        RemoveMessageReceived(messageId);
        LastMessageReceivedTime = SeasonalManager.GetSeasonalUTCNow();
        MessagesReceived.Add(new TargetingMessage(messageId, LastMessageReceivedTime, count + 1));
        _SetDirty();
    }

    public void RemoveMessageReceived(string messageId)
    {
        if (MessagesReceived.RemoveAll(message => message.MessageId == messageId) > 0) _SetDirty();
    }

    public TargetingMessage? FindReceivedMessage(string messageId) => MessagesReceived.Find(message => message.MessageId == messageId);

    public void Clear()
    {
        MessagesReceived.Clear();
        LastMessageReceivedTime = DateTime.MinValue;
        _CleanDirty();
    }

    public override JSONNode ToJSONString(bool ignoreDirty) => new JSONClass
    {
        [Keys.TargetingMessagesReceived.Value] = string.Concat(MessagesReceived.Select(static message => $"{message}{MessagesSeparator}")),
    };

    /// <summary>Adds to what is there. Pieces that make no sense are left out.</summary>
    public override bool SetFromJSON(JSONNode? profileJSON)
    {
        foreach (string piece in profileJSON?[Keys.TargetingMessagesReceived.Value].AsText.Split(MessagesSeparator) ?? [])
        {
            switch (piece.Split(InnerSeparator))
            {
                case [{ Length: > 0 } id]:
                    MessagesReceived.Add(new TargetingMessage(id, ZorvikTime.UtcNow, 0));
                    break;
                case [var id, var date] when long.TryParse(date, CultureInfo.InvariantCulture, out long ticks):
                    MessagesReceived.Add(new TargetingMessage(id, DateTime.FromBinary(ticks), 0));
                    break;
            }
        }
        return true;
    }
}
