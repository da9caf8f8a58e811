using QuorProfile;
using SeasonalContent;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;

/// <summary>
/// What map, boards and menus ask about e-sports events. The career has none that a player could enter: nobody is registered, nothing is found,
/// and whoever asks goes on without.
/// </summary>
public static class ESportsEventHelpers
{
    public static bool IsRegisteredToEvent(ESportsEvent eSportsEvent) => false;

    // By the number of the event on the map.
    public static ESportsEventDescription? FindESportsDecriptionFromEvent(int eventId) => null;
    public static ESportsEventAgent? FindESportsAgentFromEvent(int eventId) => null;
    public static QuorESportsEventProfile? FindESportsProfileFromEventId(int eventId) => null;
    public static ESportsEvent? FindESportsMapElementEvent(ESportsEventDescription description) => null;

    // In the menu that is open.
    public static ESportsEventMenuContext? FindESportCurrentMenuContext() => null;
    public static ESportsEventMenu? FindESportsEventMenu() => null;
    public static ESportsEventDescription? FindESportsDecriptionInCurrentMenuContext() => null;
    public static ESportsEventAgent? FindESportsAgentInCurrentMenuContext() => null;

    // The cars: one that can be won, and the one that is driven. Names may begin with who has built it.
    public static string GetBestCarRewardName(ESportsEventDescription description, bool addConstructor) => "";
    public static string GetCarRewardName(RewardRule rule, bool addConstructor) => "";
    public static ModelDescription? GetBestCarRewardModelDescription(ESportsEventDescription description) => null;
    public static ModelDescription? GetCarDescriptionInRewardItems(List<string> items) => null;
    public static ModelDescription? GetCarDescriptionUsedInEvent(ESportsEventDescription description) => null;
    public static ModelDescription? GetCarDescriptionUsedInEvent(int eventId) => null;
    public static string? GetCarNameUsedInEvent(ESportsEventDescription description, bool addConstructor) => null;
    public static string? GetCarNameUsedInEvent(int eventId, bool addConstructor) => null;

    /// <summary>Until the next ticket.</summary>
    public static string GetNewTicketRemainingTimeString() => "";
}
