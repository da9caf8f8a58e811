using System.Collections;
using System.Text.RegularExpressions;
using Zorvik.DownloadableData;

namespace Zorvik.Network;

/// <summary>Checks texts for bad words with an external service. Without a service, every text is accepted.</summary>
public static class ProfanityManager
{
    private const string Method = "webpurify.live.check";
    private const string Languages = "en,es,it,fr";
    private const string ResponseKey = "rsp";
    private const string Found = "found";

    public static void CheckProfanity(string text, Action<bool>? callback)
    {
        ExternalServicesSettings settings = ExternalServicesSettings.Instance;
        if (settings.HasProfanityFilter)
            RoutineManager.Start(PerformRequest(BuildUrl(settings, text), callback));
        else
            callback.Alive?.Invoke(false);
    }

    internal static string BuildUrl(ExternalServicesSettings settings, string text) =>
        settings.ProfanityAddress + BuildParametersString(settings.ProfanityKey, text);

    private static string BuildParametersString(string key, string text) =>
        $"?method={Method}&api_key={key}&lang={Languages}&text={Uri.EscapeDataString(text)}&format=json";

    /// <summary>Returns whether the response reports a bad word. An invalid response counts as clean.</summary>
    internal static bool IsProfane(string answer)
    {
        try
        {
            return JSONNode.Parse(Regex.Unescape(answer))?[ResponseKey]?[Found].AsText == "1";
        }
        catch (RegexParseException)
        {
            return false;
        }
    }

    private static IEnumerator PerformRequest(string address, Action<bool>? callback)
    {
        WebTransfer transfer = WebTransfer.Get(address, mostBytes: MaxResponseSizes.Default);
        yield return TransferTimeout.WaitWithTimeout(transfer);
        callback.Alive?.Invoke(transfer.Error.Length == 0 && IsProfane(transfer.Text));
    }
}
