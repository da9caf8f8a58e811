using Social;

// Sends test posts and requests to other players.
public sealed partial class DebugSocial
{
    private const string GiftMessage = "Here is a superb gift";
    private const string GiftData = "My Great Data Of Gift Request";
    private const string InviteData = "My Great Data Of Request";

    /// <summary>The gift's id in the social network.</summary>
    private const string GiftId = "1000000000000001";
    private const string Page = "https://kivo.invalid/trial";
    private const string Picture = $"{Page}/picture.png";

    /// <summary>The stories to post, one after the other.</summary>
    private static readonly (string Action, string Object)[] _stories =
    [
        ("complete", "race"),
        ("complete", "race"),
        ("earn", "level"),
        ("finish", "race"),
        ("win", "daily_event"),
        ("beat", "record"),
    ];

    private int _storyIndex;

    /// <summary>Returns the next story. The first story uses an image from the web, the others use the player's profile picture.</summary>
    internal Publication MakeNextStory()
    {
        const string title = "My Object Title";
        const string message = "My Object Message";
        int index = _storyIndex++ % _stories.Length;
        (string action, string about) = _stories[index];
        var story = new Publication(Publication.Type.Story);
        return index == 0
            ? story.BuildStoryWithImageUrl(action, about, Page, title, message, Picture)
            : story.BuildStory(action, about, Page, title, message, _facebookUserImage);
    }

    private void PublishStory() => Publish(MakeNextStory(), askForPermission: false, "OpenGraph PublishResponse");

    private static void PublishLink(bool askForPermission) =>
        Publish(
            new Publication(Publication.Type.Link).BuildLink(
                Page,
                "My Link Name",
                Picture,
                "My Link Caption",
                "My Link Description",
                "Return To Dunvik",
                Page,
                Service?.GetFriendsId().FirstOrDefault() ?? ""
            ),
            askForPermission
        );

    private void PublishOwnImage() =>
        Publish(
            new Publication(Publication.Type.Image).BuildMessageWithImage(
                "My publication message with Image without auth",
                _facebookUserImage!
            ),
            askForPermission: false
        );

    private static void PublishImage() =>
        Publish(
            new Publication(Publication.Type.Image).BuildMessageWithImage("My publication message with Image with Auth", Picture),
            askForPermission: true
        );

    private static void Publish(Publication publication, bool askForPermission, string answer = "PublishResponse") =>
        Service?.Publish(publication, askForPermission, result => LogAnswer($"{answer} : {result}"));

    private static void InviteAll() =>
        Send("Invite All", new RequestParameters("Invite to play!", "Come All and play my game!", InviteData, null));

    private static void InviteFriends() =>
        Send(
            "Invite To Friends",
            new RequestParameters("Invite to play!", "Come my friends and play my game!", InviteData, Service?.GetFriendsId())
        );

    private static void SendGift() =>
        Send(
            "Send To Friends",
            new RequestParameters("Send A Gift To your friends!", GiftMessage, GiftData, Service?.GetFriendsId())
            {
                ObjectID = GiftId,
                ObjectType = "race",
                Action = Request.ActionType.Send,
            }
        );

    private static void SendTurn() =>
        Send(
            "Turn To Friends",
            new RequestParameters("Turn Title", "It is your turn to play!", "My Great Data Of Turn Request", Service?.GetFriendsId())
            {
                Action = Request.ActionType.Turn,
            }
        );

    private static void Send(string what, RequestParameters request) =>
        Service?.SendRequest(request, (result, sent) =>
            LogAnswer($"{what} Response : {result} : {(result == SocialAPI.ResultState.Success ? Describe(sent) : "")}")
        );

    private static void ReadRequests() =>
        Service?.ReadPendingRequests(static (result, read) => LogAnswer($"Read Requests Response : {result}\n{Describe(read)}"));

    private static void SendAppInvite() =>
        Service?.SendInvite(new FacebookAppInvite(Page, Picture), static result => LogAnswer($"App Invite Response : {result}"));

    private static string Describe(Request[]? requests) => string.Concat((requests ?? []).Select(static request => $"{request}\n"));
}
