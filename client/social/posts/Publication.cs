/*
 * Collects the contents of a post and turns them into the string parameters of a social network's
 * requests. The type is fixed by the constructor; the Build methods fill in the matching
 * properties and return the same object, so calls can be chained. They set just their own
 * properties, and whatever an earlier call stored in the others stays. The Generate methods then
 * read these properties without changing them and pass their dictionaries through LogParameters.
 */
namespace Social;

/// <summary>A post on a social network.</summary>
public sealed class Publication(Publication.Type type)
{
    /// <summary>
    /// The values have a gap at 2. A number without a member still prints in ToString, but without
    /// contents: "{Type : 2}".
    /// </summary>
    public enum Type
    {
        Message = 0,
        Link = 1,
        Image = 3,

        /// <summary>An action on an object of the game's world.</summary>
        Story = 4,
    }

    public Type PublicationType => type;

    /// <summary>The recipients' IDs, separated by ";". Empty for all of the player's followers.</summary>
    public string Target { get; private set; } = "";
    public string Message { get; private set; } = "";
    public string? Link { get; private set; }
    public string? LinkName { get; private set; }

    /// <summary>The address of the picture for a link or a story.</summary>
    public string? LinkImage { get; private set; }
    public string? LinkCaption { get; private set; }
    public string? LinkDescription { get; private set; }
    public Texture? Image { get; private set; }

    /// <summary>The address of the picture in an image post, for pictures that aren't uploaded.</summary>
    public string? ImageUrl { get; private set; }

    // The names of the action and its object on the network, without the game's prefix.
    public string? StoryAction { get; private set; }
    public string? StoryObject { get; private set; }

    /// <summary>The ID of the story's object on the network, if the object exists already.</summary>
    public string? StoryObjectId { get; private set; }
    public string? StoryObjectUrl { get; private set; }
    public string? StoryTitle { get; private set; }

    // An additional link below the post.
    public string? ActionName { get; private set; }
    public string? ActionLink { get; private set; }

    /// <summary>
    /// Targets "12" and "34" become "12;34". Without targets the string is empty and HasTargets
    /// returns false.
    /// </summary>
    public Publication BuildMessage(string message, params IEnumerable<string> targets)
    {
        Message = message;
        Target = string.Join(';', targets);
        return this;
    }

    public Publication BuildMessageWithImage(string message, Texture image)
    {
        Message = message;
        Image = image;
        return this;
    }

    public Publication BuildMessageWithImage(string message, string? imageUrl)
    {
        Message = message;
        ImageUrl = imageUrl;
        return this;
    }

    /// <summary>
    /// Leaves Message alone, so a text has to come from a BuildMessage call. That call must come
    /// first if this target is to count, because both methods overwrite Target.
    /// </summary>
    public Publication BuildLink(
        string? link,
        string? linkName,
        string? linkImage,
        string? linkCaption,
        string? linkDescription,
        string? actionName,
        string? actionLink,
        string target
    )
    {
        Link = link;
        LinkName = linkName;
        LinkImage = linkImage;
        LinkCaption = linkCaption;
        LinkDescription = linkDescription;
        ActionName = actionName;
        ActionLink = actionLink;
        Target = target;
        return this;
    }

    public Publication BuildStory(
        string? storyAction,
        string? storyObject,
        string? storyObjectUrl,
        string? storyTitle,
        string storyMessage,
        Texture? image
    )
    {
        StoryAction = storyAction;
        StoryObject = storyObject;
        StoryObjectUrl = storyObjectUrl;
        StoryTitle = storyTitle;
        Message = storyMessage;
        Image = image;
        return this;
    }

    /// <summary>
    /// Passes null as the image, which also removes a texture set earlier. The ID is stored here
    /// because BuildStory doesn't touch it.
    /// </summary>
    public Publication BuildStoryWithObjectId(
        string? storyAction,
        string? storyObject,
        string? storyObjectId,
        string? storyObjectUrl,
        string? storyTitle,
        string storyMessage
    )
    {
        StoryObjectId = storyObjectId;
        return BuildStory(storyAction, storyObject, storyObjectUrl, storyTitle, storyMessage, null);
    }

    /// <summary>
    /// A story's picture address goes into LinkImage, not ImageUrl, which belongs to image posts.
    /// ToString reads it from there as well.
    /// </summary>
    public Publication BuildStoryWithImageUrl(
        string? storyAction,
        string? storyObject,
        string? storyObjectUrl,
        string? storyTitle,
        string storyMessage,
        string? storyImageUrl
    )
    {
        LinkImage = storyImageUrl;
        return BuildStory(storyAction, storyObject, storyObjectUrl, storyTitle, storyMessage, null);
    }

    public bool HasTargets() => !string.IsNullOrWhiteSpace(Target);

    /// <summary>
    /// Counts just an attached texture. A post whose picture is given by ImageUrl or LinkImage
    /// returns false.
    /// </summary>
    public bool HasImage() => Image != null;

    /// <summary>
    /// The comparison is case-sensitive: "map" becomes "map.png" and "map.png" stays, but "map.PNG"
    /// becomes "map.PNG.png".
    /// </summary>
    public string GetImageName() =>
        Image == null ? "Unknown.png"
        : Image.Name.EndsWith(".png", StringComparison.Ordinal) ? Image.Name
        : $"{Image.Name}.png";

    public Dictionary<string, string> GenerateFeedParameters()
    {
        var parameters = new Dictionary<string, string> { ["message"] = Message };
        // A link below the post needs both a name and an address, so one without the other is left
        // out. The pair is sent as JSON text inside a single parameter.
        if (ActionName is not null && ActionLink is not null)
            parameters["actions"] = new JSONClass { ["name"] = ActionName, ["link"] = ActionLink }.ToString();
        Add("link", Link);
        Add("name", LinkName);
        Add("picture", LinkImage);
        Add("caption", LinkCaption);
        Add("description", LinkDescription);
        return LogParameters("Generate parameters", parameters);

        // Leaves out null values but keeps empty strings, so a field that should be missing from
        // the request must be null.
        void Add(string key, string? value)
        {
            if (value is not null)
                parameters[key] = value;
        }
    }

    /// <summary>Returns the parameters for creating the object of a story.</summary>
    public Dictionary<string, string> GenerateObjectParameters(string appNameSpace, string imageURI)
    {
        // The object is sent as JSON text within one parameter. With the namespace "game" and the
        // object "castle", its type is "game:castle". The address is added only if it isn't blank.
        var made = new JSONClass
        {
            ["type"] = $"{appNameSpace}:{StoryObject}",
            ["title"] = StoryTitle,
            ["description"] = Message,
            ["image"] = imageURI,
        };
        if (!string.IsNullOrWhiteSpace(StoryObjectUrl))
            made["url"] = StoryObjectUrl;
        return LogParameters(nameof(GenerateObjectParameters), new() { ["object"] = made.ToString(), ["fb:explicitly_shared"] = "true" });
    }

    /// <summary>
    /// Uses the object's name as the key: "castle" and the ID "77" give castle=77. A null name
    /// becomes an empty key because a dictionary throws on null keys.
    /// </summary>
    public Dictionary<string, string> GenerateDirectStoryParameters(string objectId) =>
        LogParameters(nameof(GenerateDirectStoryParameters), new() { [StoryObject ?? ""] = objectId });

    /// <summary>
    /// Names the action in a parameter of its own and nests the object as JSON text. The action
    /// "conquer" in "game" gives the type "game:conquer" and the properties {"castle":"77"}.
    /// </summary>
    public Dictionary<string, string> GenerateIndirectStoryParameters(string appNameSpace, string objectId) =>
        LogParameters(
            nameof(GenerateIndirectStoryParameters),
            new()
            {
                ["action_type"] = $"{appNameSpace}:{StoryAction}",
                ["action_properties"] = new JSONClass { [StoryObject ?? ""] = objectId }.ToString(),
                ["fb:explicitly_shared"] = "true",
            }
        );

    /// <summary>
    /// Textures are represented by their width. An image post without a texture omits that part,
    /// while a story shows 0.
    /// </summary>
    public override string ToString()
    {
        string action = $"{{ActionName : {ActionName}}}{{ActionType : {ActionLink}}}";
        string content = type switch
        {
            Type.Message => $"{{Message : {Message}}}{action}",
            Type.Link => $"{{Link : {Link}}}{{LinkName : {LinkName}}}{{LinkImage : {LinkImage}}}{{LinkCaption : {LinkCaption}}}"
                + $"{{LinkDescription : {LinkDescription}}}{action}",
            Type.Image => $"{{Message : {Message}}}{(HasImage() ? $"{{Image : {Image!.Width}}}" : "")}{{Image Url : {ImageUrl}}}{action}",
            Type.Story => $"{{Message : {Message}}}{{Action : {StoryAction}}}{{Object : {StoryObject}}}{{ObjectId : {StoryObjectId}}}"
                + $"{{ObjectUrl : {StoryObjectUrl}}}{{Title : {StoryTitle}}}{{Image : {(HasImage() ? Image!.Width : 0)}}}{{Image Url : {LinkImage}}}",
            _ => "",
        };
        return $"{{Type : {type}}}{content}";
    }

    /// <summary>Returns the parameters, and logs them for developers.</summary>
    private static Dictionary<string, string> LogParameters(string what, Dictionary<string, string> parameters)
    {
        // The JSON text is built only in debug mode. The dictionary is returned unchanged in
        // either case, so callers can return this call directly.
        if (SocialManager.TryGetInstance is { DebugMode: true })
            Log.Info($"[{nameof(Publication)}] {what} : {System.Text.Json.JsonSerializer.Serialize(parameters)}");
        return parameters;
    }
}
