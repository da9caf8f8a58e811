namespace Zorvik.Localization;

/// <summary>Random names for rivals and for players without one, from the language's texts.</summary>
public static class NameTools
{
    private const string NAME_CONTEXT = "NAMES";

    private static readonly List<int> _shuffleBag = [];
    private static string[]? _names;

    static NameTools() =>
        GameLoop.Ended += static () =>
        {
            _names = null;
            _shuffleBag.Clear();
        };

    /// <summary>The names in the language that was selected when they were loaded. Null if no texts are loaded yet.</summary>
    public static string[]? Names => _names ??= LoadNames();

    /// <summary>Returns a random name, or an empty string if there are none. No name is repeated before all have been used.</summary>
    public static string GetRandomName()
    {
        if (Names is not { Length: > 0 } names)
            return "";
        if (_shuffleBag.Count == 0)
            _shuffleBag.AddRange(Enumerable.Range(0, names.Length));
        return names[_shuffleBag.AcquireAt(SharedRandom.Range(0, _shuffleBag.Count))];
    }

    private static string[]? LoadNames()
    {
        if (LanguageManager.TryGetInstance is not { } manager)
            return null;
        if (LocalizationTools.Texts is not { } texts)
        {
            Logger.LogError(nameof(NameTools), $"Current localization is null (language = {manager.SelectedLanguageCode})");
            return null;
        }
        return texts
            .Strings.Where(static text => text.Key.StartsWith(NAME_CONTEXT, StringComparison.Ordinal))
            .Select(static text => text.Value)
            .ToArray();
    }
}
