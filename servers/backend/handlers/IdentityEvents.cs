/*
 * Checks the names, number, helmet, flag and gamertag that a player sends against the identity
 * rules, and writes accepted values into the player's stored data. AddTo registers the handler for
 * changes to several details, while ChangeNickname is left for callers to invoke directly. Both
 * answer with an empty object on success, or refuse with the key of the rejected detail.
 */
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Stores how players present themselves to others.</summary>
internal sealed class IdentityEvents(IdentityRules rules)
{
    public void AddTo(BackendService backend)
    {
        backend.On(Keys.Player.ChangePlayerDetailsEventKey, ChangePlayerDetails, tellsPlayer: false);
    }

    public JsonObject ChangeNickname(PlayerEvent request)
    {
        string name = JsonValues.Text(request, Keys.Player.Nickname);
        if (!rules.AllowsNickname(name))
            return request.Refuse(Keys.Player.Nickname.Value);
        request.Data[Keys.Player.Nickname.Value] = name;
        return [];
    }

    /// <summary>
    /// Changes the player's details. Unchanged details are always allowed, because the rules may have changed. Games of other versions may leave out
    /// some details, which stay unchanged.
    /// </summary>
    private JsonObject ChangePlayerDetails(PlayerEvent request)
    {
        (Server.Parameter Key, Func<JsonNode, bool> IsAllowed)[] details =
        [
            (Keys.Player.Nickname, value => Text(value) is { } name && rules.AllowsNickname(name)),
            (Keys.Player.ShortName, value => Text(value) is { } name && rules.AllowsShortName(name)),
            (Keys.Player.Number, value => Number(value) is { } number && rules.Numbers.Contains(number)),
            (Keys.Player.Helmet, value => Number(value) is { } helmet && (rules.Helmets.Contains(helmet) || Owns(request.Data, helmet))),
            (Keys.Player.FlagCountryCode, value => Text(value) is { } flag && rules.Flags.Contains(flag)),
            (Keys.Player.GamertagBanner, value => Number(value) is { } banner && rules.Banners.Contains(banner)),
            (Keys.Player.GamertagBadge, value => Number(value) is { } badge && rules.Badges.Contains(badge)),
        ];
        foreach ((Server.Parameter key, Func<JsonNode, bool> isAllowed) in details)
        {
            // A JSON null reads as a C# null here, so it counts as left out and can't erase a
            // stored detail.
            if (request.Attributes[key.Value] is not { } value || JsonNode.DeepEquals(value, request.Data[key.Value]))
                continue;
            if (!isAllowed(value))
                return request.Refuse(key.Value);
            // A JsonNode can have only one parent, so assigning the request's own node without
            // cloning it would throw.
            request.Data[key.Value] = value.DeepClone();
        }
        return [];
    }

    /// <summary>
    /// Items are counted by a text key, so helmet 12 is looked up as "12".
    /// </summary>
    private static bool Owns(JsonObject player, int helmet) => Rewards.CountItems(player, Rewards.Helmets, $"{helmet}") > 0;

    private static string? Text(JsonNode value) => value is JsonValue text && text.TryGetValue(out string? result) ? result : null;

    /// <summary>
    /// Gives null for anything that isn't a whole number in int range, such as 7.5 or "7", so the
    /// caller's pattern fails and the detail is refused without an exception.
    /// </summary>
    private static int? Number(JsonNode value) => value is JsonValue number && number.TryGetValue(out int result) ? result : null;
}
