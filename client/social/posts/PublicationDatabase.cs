/*
 * Holds the authored contents of the posts that can be suggested, and finds one by its ID. The
 * fields are filled from stored data, and the properties give other code read access to them.
 * Nothing here builds a Publication; an entry supplies the type, texts and addresses for one.
 */
using Zorvik.Localization;

namespace Social;

/// <summary>The texts and links of one prepared post.</summary>
[Storable]
public sealed class PublicationParameters
{
    /// <summary>
    /// The key for GetPublicationParameters. It should differ between entries, because a search
    /// stops at the first match.
    /// </summary>
    [Authored]
    internal string _uniqueID = "";

    /// <summary>
    /// Message is the zero value, so an entry without an authored type counts as a message.
    /// </summary>
    [Authored]
    internal Publication.Type _publicationType;

    /// <summary>
    /// Like the other localized texts, this starts as an object instead of null, so a newly created
    /// entry can be read before its texts are authored.
    /// </summary>
    [Authored]
    internal LocalizedString _localizedTextButton = new();

    [Authored]
    internal LocalizedString _storyTitle = new();

    [Authored]
    internal LocalizedString _storyMessage = new();

    [Authored]
    internal LocalizedString _messageText = new();

    [Authored]
    internal LocalizedString _linkName = new();

    [Authored]
    internal LocalizedString _linkCaption = new();

    [Authored]
    internal LocalizedString _linkDescription = new();

    [Authored]
    internal LocalizedString _linkActionName = new();

    [Authored]
    internal string _storyAction = "";

    [Authored]
    internal string _storyObject = "";

    [Authored]
    internal string _storyCustomURL = "";

    [Authored]
    internal string _imagePath = "";

    [Authored]
    internal string _link = "";

    [Authored]
    internal string _linkImage = "";

    [Authored]
    internal string _linkAction = "";

    [Authored]
    internal bool _shouldUseMessage;

    public string UniqueID => _uniqueID;
    public Publication.Type PublicationType => _publicationType;
    public LocalizedString LocalizedTextButton => _localizedTextButton;
    public string StoryAction => _storyAction;
    public string StoryObject => _storyObject;
    public LocalizedString StoryTitle => _storyTitle;
    public LocalizedString StoryMessage => _storyMessage;
    public string StoryCustomURL => _storyCustomURL;
    public bool ShouldUseMessage => _shouldUseMessage;
    public LocalizedString MessageText => _messageText;
    public string ImagePath => _imagePath;
    public string Link => _link;
    public LocalizedString LinkName => _linkName;
    public string LinkImage => _linkImage;
    public LocalizedString LinkCaption => _linkCaption;
    public LocalizedString LinkDescription => _linkDescription;
    public LocalizedString LinkActionName => _linkActionName;
    public string LinkAction => _linkAction;
}

/// <summary>All posts that the game can suggest.</summary>
public sealed class PublicationDatabase : DataAsset
{
    [Authored]
    internal List<PublicationParameters> _publicationParameters = [];

    /// <summary>
    /// Returns the database's own list, so adding or removing entries through it changes later
    /// searches.
    /// </summary>
    public List<PublicationParameters> PublicationParameters => _publicationParameters;

    /// <summary>
    /// Compares IDs exactly, including case, from the start of the list. Returns null if no entry
    /// matches, which callers must handle.
    /// </summary>
    public PublicationParameters? GetPublicationParameters(string uniqueID) =>
        _publicationParameters.Find(post => post.UniqueID == uniqueID);
}
