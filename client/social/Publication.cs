using Zorvik.Localization;

namespace Social;

/// <summary>One post. Empty texts are left out.</summary>
public sealed record Publication(string Message, string Link, string ImageUrl);

/// <summary>What the posts of one kind say, and lead to.</summary>
[Storable]
public sealed class PublicationParameters
{
    [Authored] internal string _uniqueID = "";
    [Authored] internal LocalizedString _messageText = new();
    [Authored(Optional = true)] internal string _link = "";
    [Authored(Optional = true)] internal string _imagePath = "";

    public string UniqueID => _uniqueID;
    public string Link => _link;
    public string ImagePath => _imagePath;

    /// <param name="reserved">Placeholders, each with its text at the same place of the other list.</param>
    public string GetMessage(string[] reserved, string[] replacements)
    {
        string message = _messageText.Text;
        foreach ((string placeholder, string text) in reserved.Zip(replacements))
            message = message.Replace(placeholder, text, StringComparison.Ordinal);
        return message;
    }
}
