namespace Zorvik.Localization;

/// <summary>A text by its identifier, as the player's language has it.</summary>
[Storable]
public sealed class LocalizedString
{
    [Authored] internal string _identifier = "";

    /// <summary>Looks an identifier up in the selected language. The catalog of texts sets it when it is loaded.</summary>
    internal static Func<string, string>? Find { get; set; }

    public string Identifier => _identifier;

    /// <summary>Empty until texts are loaded.</summary>
    public string Text => Find?.Invoke(_identifier) ?? "";
}
