using System.Collections;
using System.Globalization;
using System.Text;
using Zorvik.DownloadableData;

namespace Zorvik.Network;

/// <summary>Signs players up for the newsletter.</summary>
public static class TarskNewsletterRestTool
{
    private const string OCP_APIM_SUBSCRIPTION_KEY = "Ocp-Apim-Subscription-Key";

    private static readonly string TAG = typeof(TarskNewsletterRestTool).FullName!;
    private static Listeners<Action<bool>> _subscriptionDoneEvent;
    private static Listeners<Action<bool, List<SubscriptionField>>> _invalidSubscriptionEntry;

    static TarskNewsletterRestTool() =>
        GameLoop.Ended += static () =>
        {
            _subscriptionDoneEvent = default;
            _invalidSubscriptionEntry = default;
        };

    public enum SubscriptionField : byte
    {
        FirstName = 0,
        LastName = 1,
        DateOfBirth = 2,
        EmailAddress = 3,
        Country = 4,
        FavouriteConstructor = 5,

        /// <summary>"True" if the player wants to receive more information.</summary>
        OptInStatement = 6,
    }

    /// <summary>Raised once for each form that was sent, with whether the player is signed up now.</summary>
    public static event Action<bool> SubscriptionDoneEvent
    {
        add => _subscriptionDoneEvent.Add(value);
        remove => _subscriptionDoneEvent.Remove(value);
    }

    /// <summary>Raised with the invalid fields of a form that can't be sent. The first value is always true.</summary>
    public static event Action<bool, List<SubscriptionField>> InvalidSubscriptionEntry
    {
        add => _invalidSubscriptionEntry.Add(value);
        remove => _invalidSubscriptionEntry.Remove(value);
    }

    /// <summary>Whether there is a newsletter for which players can sign up.</summary>
    public static bool IsAvailable => ExternalServicesSettings.Instance.HasNewsletter;

    public static void Subscribe(IReadOnlyDictionary<SubscriptionField, string> formData)
    {
        if (IsAnyFieldNotValid(formData))
        {
            Logger.LogWarning(TAG, "Invalid data in subscription form...");
            return;
        }
        GSRestQueue.AddToQueue(PostSubscription(WriteBody(formData)));
    }

    /// <summary>Returns whether any field is invalid, and raises an event with these fields.</summary>
    public static bool IsAnyFieldNotValid(IReadOnlyDictionary<SubscriptionField, string> formData)
    {
        List<SubscriptionField> invalid = Enum.GetValues<SubscriptionField>()
            .Where(field => !formData.TryGetValue(field, out string? text) || !IsValid(field, text))
            .ToList();
        if (invalid.Count > 0)
            _invalidSubscriptionEntry.Alive?.Invoke(true, invalid);
        return invalid.Count > 0;
    }

    /// <summary>Returns whether there is an address. The service itself checks it more closely.</summary>
    public static bool IsValidEmail(string text) => text.Length > 0;

    public static bool IsValidEntry(string text) => text.Length > 0;

    public static bool IsValidDateOfBirth(string text) => DateTime.TryParse(text, CultureInfo.CurrentCulture, out _);

    public static string GetSignupDate() => ZorvikTime.UtcNow.ToString("u", CultureInfo.InvariantCulture);

    private static bool IsValid(SubscriptionField field, string text) =>
        field switch
        {
            SubscriptionField.DateOfBirth => IsValidDateOfBirth(text),
            SubscriptionField.EmailAddress => IsValidEmail(text),
            _ => IsValidEntry(text),
        };

    private static JSONClass WriteBody(IReadOnlyDictionary<SubscriptionField, string> form) =>
        new()
        {
            ["CaptureDateTime"] = GetSignupDate(),
            ["DOB"] = form[SubscriptionField.DateOfBirth],
            ["EmailAddress"] = form[SubscriptionField.EmailAddress],
            ["FirstName"] = form[SubscriptionField.FirstName],
            ["LastName"] = form[SubscriptionField.LastName],
            ["Country"] = form[SubscriptionField.Country],
            ["FavouriteConstructor"] = form[SubscriptionField.FavouriteConstructor],
            ["OptInStatement"] = form[SubscriptionField.OptInStatement],
            ["Source"] = ExternalServicesSettings.Instance.NewsletterSource,
            // Agrees to the newsletter itself. The opt-in statement is about further information.
            ["OptIn"] = true,
        };

    private static IEnumerator PostSubscription(JSONClass body)
    {
        bool success = false;
        if (IsAvailable)
        {
            ExternalServicesSettings settings = ExternalServicesSettings.Instance;
            var transfer = WebTransfer.Post(
                settings.NewsletterAddress,
                Encoding.UTF8.GetBytes(body.ToString()),
                new Dictionary<string, string>
                {
                    ["Content-Type"] = "application/json",
                    [OCP_APIM_SUBSCRIPTION_KEY] = settings.NewsletterKey,
                },
                mostBytes: MaxResponseSizes.Default
            );
            yield return TransferTimeout.WaitWithTimeout(transfer);
            success = ExternalResponses.GetHttpResponse(transfer, TAG);
        }
        else
            Logger.LogError(TAG, "No newsletter is set up");
        _subscriptionDoneEvent.Alive?.Invoke(success);
    }
}
