using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;
using Series = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Handles requests about a career that only the developers' tools send.</summary>
internal sealed class DeveloperRequests(ExperienceRules experience, CareerLeagues leagues)
{
    /// <summary>Parts of a career that can be reset, each with its flag in the request. Money, the league and paid rewards can't be reset.</summary>
    private static readonly (int Number, Server.Parameter Part)[] _parts =
    [
        (1, Keys.LogQuorPlayer),
        (2, Keys.Vehicles),
        (16, Keys.PlayerProgression),
    ];

    public void AddTo(CareerService career)
    {
        const string users = QuorServer.EndPoints.PlayerProfileEndPoint;
        career.On(users, QuorServer.Actions.ResetPlayerProfileAction, Reset);
        career.On(users, QuorServer.Actions.CheckSocialStatusAction, WriteOwner);
        career.On(users, QuorServer.Actions.SetPlayerImageAction, SetPicture);
    }

    private static JsonObject Reset(CareerEvent request)
    {
        int chosen = request.Int(Keys.PlayerProfiles);
        if (!Array.Exists(_parts, part => (chosen & part.Number) != 0))
            return request.Refuse(403);
        foreach ((int number, Server.Parameter part) in _parts)
            if ((chosen & number) != 0)
                request.Career.Remove(part.Value);
        return [];
    }

    /// <summary>
    /// Returns whether a social network account can be linked to the player. If another player already has the account, the response also contains
    /// that player's name and progress.
    /// </summary>
    private JsonObject WriteOwner(CareerEvent request)
    {
        string network = request.Text(Keys.SocialApi);
        string id = request.Text(Keys.UserId);
        string own = CareerProfiles.FindMember(request, request.Player.Account);
        string? holder = CareerProfiles.FindAccount(request, network, id);
        var status = new JsonObject
        {
            [Keys.State.Value] =
                holder is not null && holder != request.Player.Account ? "UserIdTaken"
                : own.Length > 0 && own != id ? "PreviousUserIdDifferent"
                : "Free",
            [Keys.SocialApi.Value] = network,
            [Keys.UserId.Value] = id,
        };
        if (holder is null || holder == request.Player.Account || request.FindPlayer(holder) is not { } other)
            return status;
        int points = JsonValues.Int(other.Data[Series.Player.Wallet.Value]?[Series.Wallet.XP.Value]);
        JsonObject league = leagues.WriteLeague(request, holder);
        status[Keys.LogAuthLogin.Value] = holder;
        status[Keys.PlayerNickname.Value] = PlayerNameFilter.Clean(JsonValues.Text(other.Data[Series.Player.Nickname.Value]));
        status[Keys.Level.Value] = experience.FindLevel(points) + 1;
        status[Keys.PlayerExperiencePoints.Value] = points;
        status[Keys.League.Value] = league[Keys.League.Value]?.DeepClone();
        status[Keys.Points.Value] = league[Keys.Points.Value]?.DeepClone();
        status[Keys.PlayerStars.Value] = CareerProfiles.CountStars(request.CareerOf(holder));
        return status;
    }

    /// <summary>Replaces the player's picture in the club. The career has no picture of its own.</summary>
    private static JsonObject SetPicture(CareerEvent request)
    {
        if (request.Files.GetValueOrDefault(Keys.Image.Value)?.Content is not { } picture || !ClubMember.IsValidPicture(picture))
            return request.Refuse();
        int changed = request.Database.Run(
            "UPDATE members SET picture = @picture WHERE id = @id",
            ("picture", Convert.ToBase64String(picture)),
            ("id", CareerProfiles.FindMember(request, request.Player.Account))
        );
        return changed > 0 ? [] : request.Refuse(404);
    }
}
