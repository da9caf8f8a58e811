using QuorProfile;
using SeasonalContent;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;

/// <summary>Queries about e-sports events. The game has no e-sports events that players can enter, so the queries find nothing.</summary>
public static class ESportsEventHelpers
{
    public static bool IsRegisteredToEvent(ESportsEvent eSportsEvent) => false;

    // Connect e-sports events with the events on the map.
    public static ESportsEventDescription? FindESportsDecriptionFromEvent(int eventId) => null;

    public static ESportsEventAgent? FindESportsAgentFromEvent(int eventId) => null;

    public static QuorESportsEventProfile? FindESportsProfileFromEventId(int eventId) => null;

    public static ESportsEvent? FindESportsMapElementEvent(ESportsEventDescription description) => null;

    // Describe the menu that is open.
    public static ESportsEventMenuContext? FindESportCurrentMenuContext() => null;

    public static ESportsEventMenu? FindESportsEventMenu() => null;

    public static ESportsEventDescription? FindESportsDecriptionInCurrentMenuContext() => null;

    public static ESportsEventAgent? FindESportsAgentInCurrentMenuContext() => null;

    // The cars that players can win or drive in an event.
    public static string GetBestCarRewardName(ESportsEventDescription description, bool addConstructor) => "";

    public static string GetCarRewardName(RewardRule rule, bool addConstructor) => "";

    public static ModelDescription? GetBestCarRewardModelDescription(ESportsEventDescription description) => null;

    public static ModelDescription? GetCarDescriptionInRewardItems(List<string> items) => null;

    public static ModelDescription? GetCarDescriptionUsedInEvent(ESportsEventDescription description) => null;

    public static ModelDescription? GetCarDescriptionUsedInEvent(int eventId) => null;

    public static string? GetCarNameUsedInEvent(ESportsEventDescription description, bool addConstructor) => null;

    public static string? GetCarNameUsedInEvent(int eventId, bool addConstructor) => null;

    /// <summary>Returns the time until the next ticket. Always empty.</summary>
    public static string GetNewTicketRemainingTimeString() => "";
}
