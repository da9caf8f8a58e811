using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>Handles requests to the club. To the game, the club is a social network like any other.</summary>
/// <param name="findAccount">Returns the account of a session, or null.</param>
internal sealed class ClubService(Club club, Func<string, string?> findAccount, TimeProvider time)
{
    private const int MaxFriends = 5000;
    private const int MaxConcurrentLogins = 2;

    /// <summary>Delay before an unknown code is refused.</summary>
    private static readonly TimeSpan _wrongCodeDelay = TimeSpan.FromSeconds(2);

    private static readonly string[] _permissions = ["user_friends", "user_likes", "publish_actions"];

    // Limits how many codes are checked at the same time. Each check fully uses a processor core, and the host may be racing on the same computer.
    private readonly SemaphoreSlim _loginSemaphore = new(MaxConcurrentLogins);

    public void AddTo(ServiceHost host) =>
        host.Add(ClubProtocol.Path, HandleRequest)
            .Add(ClubProtocol.PicturesPath, request =>
                club.Find(request.RemainingPath) is { Picture: { Length: > 0 } picture }
                    ? new ServiceReply(picture, "image/png")
                    : new ServiceReply([], Status: 404)
            );

    private async Task<ServiceReply> HandleRequest(ServiceRequest request, CancellationToken abort)
    {
        if (request.Fields.TryGetValue(ClubProtocol.Code, out string? code))
            return ServiceReply.Json(await SignIn(request, code, abort));
        return ServiceReply.Json(
            club.FindMember(request.Fields.GetValueOrDefault(ClubProtocol.Token, "")) is { } member && club.Find(member) is { } asking
                ? HandleRequest(
                    asking,
                    request.Fields.GetValueOrDefault(ClubProtocol.Method, ""),
                    request.Fields.GetValueOrDefault(ClubProtocol.RequestPath, "")
                )
                : Refuse(ClubProtocol.Unknown, "Unknown token")
        );
    }

    private async Task<JsonObject> SignIn(ServiceRequest request, string code, CancellationToken abort)
    {
        if (findAccount(request.Fields.GetValueOrDefault(ClubProtocol.Session, "")) is not { } account)
            return Refuse(ClubProtocol.NoAccount, "Only players of this host are members");
        byte[] picture = request.Files.GetValueOrDefault(ClubProtocol.Picture)?.Content ?? [];
        if (!ClubMember.IsValidPicture(picture))
            picture = [];
        string? token = null;
        if (code.Length == ClubProtocol.CodeLength && code.All(char.IsAsciiLetterOrDigit))
        {
            await _loginSemaphore.WaitAsync(abort);
            try
            {
                token = club.SignIn(
                    code,
                    request.Fields.ContainsKey(ClubProtocol.IsNew),
                    request.Fields.GetValueOrDefault(ClubProtocol.Name, ""),
                    picture,
                    account
                );
            }
            finally
            {
                _loginSemaphore.Release();
            }
        }
        if (token is not null)
            return new JsonObject { [ClubProtocol.Token] = token };
        await Task.Delay(_wrongCodeDelay, time, abort);
        return Refuse(ClubProtocol.Unknown, "Unknown code");
    }

    private JsonObject HandleRequest(ClubMember asking, string method, string question)
    {
        string[] steps = question.Split('?')[0].Trim('/').Split('/');
        return (method, steps) switch
        {
            ("GET", ["me"]) => WriteMember(asking.Id, asking.Name),
            ("GET", ["me", "permissions"]) => List(
                _permissions.Select(static permission => new JsonObject { ["permission"] = permission, ["status"] = "granted" })
            ),
            ("GET", ["me", "friends"]) => List(
                club.FindOtherMembers(asking.Id, MaxFriends).Select(static friend => WriteMember(friend.Id, friend.Name))
            ),
            ("GET", [var user, "picture"]) => WritePicture(user == "me" ? asking : club.Find(user)),
            // The club has no invitations, no messages to single members and no pages.
            ("GET", ["me", "invitable_friends" or "apprequests" or "likes"]) => List([]),
            _ => Refuse(ClubProtocol.NotFound, "Unknown request"),
        };
    }

    private static JsonObject WriteMember(string id, string name) =>
        new()
        {
            ["id"] = id,
            ["name"] = name,
            ["first_name"] = name,
        };

    private static JsonObject List(IEnumerable<JsonObject> entries) => new() { ["data"] = new JsonArray([.. entries]) };

    private static JsonObject WritePicture(ClubMember? member) =>
        new()
        {
            ["data"] = new JsonObject
            {
                ["is_silhouette"] = member is not { Picture.Length: > 0 },
                ["url"] = $"{ServiceAddress.Root}{ClubProtocol.PicturesPath}/{member?.Id}",
            },
        };

    private static JsonObject Refuse(int code, string message) =>
        new()
        {
            [ClubProtocol.Error] = new JsonObject { [ClubProtocol.ErrorCode] = code, [ClubProtocol.ErrorMessage] = message },
        };
}
