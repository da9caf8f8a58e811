/*
 * Creates and registers the grand prix handler only if the rules contain grands prix; otherwise
 * _events stays null, no events are registered and Refresh does nothing.
 */
namespace Zorvik.Servers;

/// <summary>Handles the seasons of grands prix, if the game has any.</summary>
internal sealed class GrandPrixArea : IServiceArea
{
    private GrandPrixEvents? _events;

    public void AddTo(BackendService backend, ServiceParts parts)
    {
        if (parts.Rules.GrandsPrix is not { } rules)
            return;
        _events = new GrandPrixEvents(rules, parts.Rules.Experience, parts.Wallets, parts.Rewards, new SeasonDrivers(parts.Rules));
        _events.AddTo(backend, parts.ForDevelopers);
    }

    public void Refresh(PlayerEvent request) => _events?.Refresh(request);
}
