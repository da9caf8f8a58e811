/*
 * Holds the authored list of servers and updates it from a root server. DownloadFromRootServer
 * first fetches a small date file, then takes the list from the stored preferences if their date
 * matches, or downloads it otherwise. Apply writes the states and accepted versions into the
 * server objects, and GetServerSettingsToUse picks from them afterwards, so its result depends on
 * the latest update. Errors travel as texts, where null means success.
 */
using System.Collections;
using System.Globalization;

namespace Zorvik.Network;

/// <summary>The servers that the game can use. The root server provides their state and the versions of the game that they accept.</summary>
public sealed class GSRootServerSettings : DataAsset
{
    private const string SAVED_ROOT_SERVER_DATE_TICKS_STORED_PREFS_KEY = "savedRootServerDateTicks";
    private const string SAVED_ROOT_SERVER_JSON_STORED_PREFS_KEY = "savedRootServerJSON";

    [Authored]
    internal List<BackendServerSettings> _serversSettings = [];

    /// <summary>
    /// Builds a new array on each call. The array can be changed without affecting the list, but
    /// the server objects in it are the shared ones.
    /// </summary>
    public BackendServerSettings[] ServersSettings => [.. _serversSettings];

    /// <summary>Updates the servers' states and the versions that they accept. Downloads the list only if it has changed.</summary>
    public IEnumerator DownloadFromRootServer(string rootServer, Action<bool> callback)
    {
        WebTransfer stamp = WebTransfer.Get(
            GetRootFileURL(rootServer, ServerDirectory.ROOT_SERVER_DATE_FILE_NAME),
            mostBytes: MaxResponseSizes.Default
        );
        yield return stamp;
        // From here on, a non-null failure skips the remaining steps and ends up in the log and in
        // the callback's false.
        string? failure = ReadDate(stamp, out long ticks);
        string list = "";
        if (failure is null && TryGetSavedList(ticks, out list))
            Logger.Log(nameof(GSRootServerSettings), "No need to download JSON : will used to saved one.");
        else if (failure is null)
        {
            Logger.Log(nameof(GSRootServerSettings), "JSON is outdated (or none is saved) : new one will be retrieved.");
            WebTransfer download = WebTransfer.Get(
                GetRootFileURL(rootServer, ServerDirectory.ROOT_SERVER_JSON_FILE_NAME),
                mostBytes: MaxResponseSizes.Default
            );
            yield return download;
            list = download.Text;
            if (download.Error.Length > 0)
                failure = "Error happened while downloading JSON file :\n" + download.Error;
            else if (list.Length == 0)
                failure = "Retrieved JSON file is empty.";
        }
        // A saved list is applied as well, because the preferences hold just its text and not the
        // state of the server objects. Apply is skipped if an earlier step has failed.
        failure ??= Apply(list);
        if (failure is null)
        {
            // Saved only after the list was applied, so a list that can't be read doesn't replace
            // the last good one. The date belongs to this list and has to be stored with it, since
            // a matching date is what allows the list to be reused.
            Preferences.SetText(SAVED_ROOT_SERVER_JSON_STORED_PREFS_KEY, list);
            Preferences.SetText(SAVED_ROOT_SERVER_DATE_TICKS_STORED_PREFS_KEY, stamp.Text);
        }
        else
            Logger.LogError(nameof(GSRootServerSettings), failure);
        callback(failure is null);
    }

    /// <summary>Returns the last server in the list that accepts this version of the game.</summary>
    public BackendServerSettings? GetServerSettingsToUse(string clientVersion)
    {
        // Later entries win: if the first and the third server both accept the version, the third
        // is returned.
        BackendServerSettings? found = _serversSettings.FindLast(server => server.AllowedClientVersions.Contains(clientVersion));
        if (found is null)
            Logger.LogError(nameof(GSRootServerSettings), "No matching server found. Current client version : " + clientVersion);
        return found;
    }

    /// <summary>Returns the address of a file. The current time in the address prevents a cached response.</summary>
    private static string GetRootFileURL(string rootServer, string fileName) =>
        string.Create(CultureInfo.InvariantCulture, $"{rootServer}/{fileName}?date={DateTime.UtcNow.Ticks}");

    /// <summary>Reads the date of the list. Returns what is wrong with the file, or null.</summary>
    private static string? ReadDate(WebTransfer stamp, out long ticks)
    {
        ticks = 0;
        if (stamp.Error.Length > 0)
            return "Error happened while downloading date file :\n" + stamp.Error;
        if (stamp.Text.Length == 0)
            return "Retrieved date file is empty.";
        return TryParse(stamp.Text, out ticks) ? null : "Failed to parse date string : " + stamp.Text;
    }

    /// <summary>Returns the saved list if it has this date.</summary>
    private static bool TryGetSavedList(long ticks, out string list)
    {
        list = "";
        // The dates are compared for equality, not for order, so a root server that goes back to
        // an older list also causes a download. The saved list is read last, after the date has
        // matched.
        return TryGetDateTicksFromStoredPrefs(out long saved) && saved == ticks && TryGetJSONFromStoredPrefs(out list);
    }

    private static bool TryGetDateTicksFromStoredPrefs(out long ticks)
    {
        ticks = long.MinValue;
        if (!TryGetSaved(SAVED_ROOT_SERVER_DATE_TICKS_STORED_PREFS_KEY, "date", out string saved))
            return false;
        if (TryParse(saved, out ticks))
            return true;
        Logger.LogError(nameof(GSRootServerSettings), "Failed to parse saved date string : " + saved);
        return false;
    }

    private static bool TryGetJSONFromStoredPrefs(out string list) =>
        TryGetSaved(SAVED_ROOT_SERVER_JSON_STORED_PREFS_KEY, "JSON", out list);

    /// <summary>
    /// An empty text counts as not saved, which leads to a download rather than to an error.
    /// </summary>
    private static bool TryGetSaved(string key, string what, out string saved)
    {
        saved = Preferences.GetText(key);
        if (saved.Length == 0)
            Logger.Log(nameof(GSRootServerSettings), $"No {what} is saved yet");
        return saved.Length > 0;
    }

    /// <summary>
    /// The invariant culture makes the result independent of the player's regional settings, for
    /// the downloaded and the saved date alike.
    /// </summary>
    private static bool TryParse(string text, out long ticks) =>
        long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out ticks);

    /// <summary>Applies the list to the known servers. Returns what is wrong with the list, or null.</summary>
    private string? Apply(string list)
    {
        if (JSONNode.Parse(list) is not JSONArray servers)
            return "The JSON isn't a list of servers :\n" + list;
        // Entries are applied one by one. When a malformed entry ends the loop, the servers before
        // it have already received their new values.
        foreach (JSONNode? entry in servers)
        {
            if (
                entry?[ServerDirectory.CODE_KEY] is not { } code
                || entry[ServerDirectory.STATE_KEY] is not { } state
                || entry[ServerDirectory.ALLOWED_CLIENT_VERSIONS_KEY] is not JSONArray versions
            )
                return "JSON element was wrongly formatted :\n" + entry;
            // Entries update authored servers but don't add new ones. An unknown code is skipped,
            // so the root server can list servers that this build doesn't have.
            if (_serversSettings.Find(server => server.Code == code.AsText) is not { } settings)
            {
                Logger.LogWarning(nameof(GSRootServerSettings), "Unknown server code received from root server json : " + code.AsText);
                continue;
            }
            // Both values are replaced, not merged: a version that is missing from the new list is
            // no longer accepted. Servers that the list doesn't mention keep their previous
            // values.
            settings.State = (ServerRootState.ServerState)state.AsInt;
            settings.AllowedClientVersions = [.. versions.Select(static version => version.AsText)];
        }
        return null;
    }
}
