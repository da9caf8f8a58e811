using System.Globalization;
using QuorProfile;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.TargetingMessage;

/// <summary>The messages that the player has seen, as stored on the device.</summary>
public sealed class KivoTargetingMessageProfile : TargetingMessageProfile
{
    public const string TARGETING_MESSAGES_KEY = "targetingMessages";
    public const string TARGETING_MESSAGES_RECEIVED_KEY = "targetingMessagesReceived";

    private const string DateForm = "dd-MM-yyyy HH:mm:ss.fff";

    public bool HasPurchasedDiscoutedItem { get; private set; }

    /// <summary>Stores whether the player has bought a discounted item. Never resets the status to false.</summary>
    public void SetDiscountedIAPStatus(bool isDiscounted) => HasPurchasedDiscoutedItem |= isDiscounted;

    public JSONClass SaveToJSON() =>
        new()
        {
            [TARGETING_MESSAGES_KEY] = new JSONClass
            {
                [Keys.Purchase.IsInApp.Value] = $"{HasPurchasedDiscoutedItem}",
                [Keys.Date.Value] = Write(LastMessageReceivedTime),
                [TARGETING_MESSAGES_RECEIVED_KEY] = new JSONArray(
                    MessagesReceived.Select(static seen =>
                        (JSONNode?)
                            new JSONClass
                            {
                                [Keys.UID.Value] = seen.MessageId,
                                [Keys.Date.Value] = Write(seen.MessageReceivedDate),
                                [Keys.Count.Value] = $"{seen.TriggerCount}",
                            }
                    )
                ),
            },
        };

    /// <summary>Reads the messages that the player has seen. Skips invalid records.</summary>
    public bool LoadFromJSON(JSONNode? json)
    {
        if (json?[TARGETING_MESSAGES_KEY] is not { } messages || !messages.HasKey(Keys.Date.Value))
            return false;
        HasPurchasedDiscoutedItem = messages[Keys.Purchase.IsInApp.Value].AsBool;
        LastMessageReceivedTime = Read(messages[Keys.Date.Value]);
        MessagesReceived = messages[TARGETING_MESSAGES_RECEIVED_KEY]
            .AsArray.Where(static seen => seen?[Keys.UID.Value] is not null && seen.HasKey(Keys.Date.Value))
            .Select(static seen => new TargetingMessage(
                seen![Keys.UID.Value].AsText,
                Read(seen[Keys.Date.Value]),
                seen[Keys.Count.Value] is { } count && int.TryParse(count.AsText, CultureInfo.InvariantCulture, out int times) ? times : 1
            ))
            .ToList();
        return true;
    }

    private static string Write(DateTime date) => date.ToString(DateForm, CultureInfo.InvariantCulture);

    private static DateTime Read(JSONNode? date)
    {
        bool isValid = DateTime.TryParseExact(
            date.AsText,
            DateForm,
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal,
            out DateTime parsed
        );
        return isValid ? parsed : DateTime.UnixEpoch;
    }
}
