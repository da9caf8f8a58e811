/*
 * Remembers which targeted messages were shown, when, and how often. AddNewMessageReceived moves a
 * repeated message to the end with a higher count, which keeps the list in order of time. For JSON
 * the list becomes a single text, which SetFromJSON splits again and appends to what is there, so
 * call Clear first to replace the messages.
 */
using System.Globalization;
using SeasonalContent;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace QuorProfile;

/// <summary>The messages of the game's catalog that the player has seen, the most recent at the end.</summary>
public class TargetingMessageProfile : IProfile
{
    /// <summary>
    /// Each message is written as its ID, '|', its date as a number, and '#'. An ID must contain
    /// neither character: with '|' in it the piece has three parts and is skipped on reading.
    /// </summary>
    private const char MessagesSeparator = '#';
    private const char InnerSeparator = '|';

    private List<TargetingMessage> _messagesReceived = [];
    private DateTime _lastMessageReceivedTime = DateTime.MinValue;

    /// <param name="TriggerCount">How often the message was shown. 0 if this is unknown.</param>
    public sealed record TargetingMessage(string MessageId, DateTime MessageReceivedDate, int TriggerCount)
    {
        /// <summary>
        /// ToBinary keeps the kind of the date as well as its ticks, and FromBinary restores both.
        /// TriggerCount isn't written, so it is 0 after loading.
        /// </summary>
        public override string ToString() =>
            string.Create(CultureInfo.InvariantCulture, $"{MessageId}{InnerSeparator}{MessageReceivedDate.ToBinary()}");
    }

    /// <summary>
    /// Gives out the list itself. In this class, only AddNewMessageReceived and
    /// RemoveMessageReceived mark the profile as dirty.
    /// </summary>
    public List<TargetingMessage> MessagesReceived
    {
        get => _messagesReceived;
        set => _messagesReceived = value;
    }

    /// <summary>When the last message was received, or the smallest date if there was none. Not changed by <see cref="SetFromJSON"/>.</summary>
    public DateTime LastMessageReceivedTime
    {
        get => _lastMessageReceivedTime;
        set => _lastMessageReceivedTime = value;
    }

    public bool HasReceivedAnyMessage() => _lastMessageReceivedTime != DateTime.MinValue;

    public void AddNewMessageReceived(string messageId)
    {
        // Must be read before the removal, which would lose it. A message with count 2 is removed
        // and added again with 3; an unknown one starts at 1.
        int count = FindReceivedMessage(messageId)?.TriggerCount ?? 0;
        RemoveMessageReceived(messageId);
        _lastMessageReceivedTime = SeasonalManager.GetSeasonalUTCNow();
        _messagesReceived.Add(new TargetingMessage(messageId, _lastMessageReceivedTime, count + 1));
        _SetDirty();
    }

    public void RemoveMessageReceived(string messageId)
    {
        if (_messagesReceived.RemoveAll(message => message.MessageId == messageId) > 0)
            _SetDirty();
    }

    public TargetingMessage? FindReceivedMessage(string messageId) => _messagesReceived.Find(message => message.MessageId == messageId);

    public void Clear()
    {
        _messagesReceived.Clear();
        _lastMessageReceivedTime = DateTime.MinValue;
        _CleanDirty();
    }

    public override JSONNode ToJSONString(bool ignoreDirty) =>
        new JSONClass
        {
            [Keys.TargetingMessagesReceived.Value] = string.Concat(
                _messagesReceived.Select(static message => $"{message}{MessagesSeparator}")
            ),
        };

    /// <summary>Reads messages, and adds them to the existing ones. Invalid pieces are skipped.</summary>
    public override bool SetFromJSON(JSONNode? profileJSON)
    {
        foreach (string piece in profileJSON?[Keys.TargetingMessagesReceived.Value].AsText.Split(MessagesSeparator) ?? [])
        {
            // The '#' after the last message leaves an empty final piece, which matches neither
            // case and is skipped.
            switch (piece.Split(InnerSeparator))
            {
                // An ID without a date is accepted and gets the current time.
                case [{ Length: > 0 } id]:
                    _messagesReceived.Add(new TargetingMessage(id, ZorvikTime.UtcNow, 0));
                    break;
                case [var id, var date] when long.TryParse(date, CultureInfo.InvariantCulture, out long ticks):
                    _messagesReceived.Add(new TargetingMessage(id, DateTime.FromBinary(ticks), 0));
                    break;
            }
        }
        // Also true if there was nothing to read or pieces were skipped.
        return true;
    }
}
