using Zorvik.Kivo.Duel.UI;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Kivo.Transition.UI;

/// <summary>Loading screen of a grand prix session.</summary>
public sealed class KivoGrandPrixTransitionContent : KivoTrackSpecificTransitionContent
{
    [Authored]
    internal LoadingScreenPlayerPresentation? _playerPresenter;

    [Authored]
    internal GrandPrixRaceDataUI _raceData = null!;

    public override void Initialize()
    {
        base.Initialize();
        if (_playerPresenter != null && KivoPlayerProfile.Current is { } player)
            _playerPresenter.Initialize(player);
        InitializeRace();
    }

    /// <summary>Returns the stats of the car. Some seasons limit the performance index.</summary>
    protected override RuntimePerformanceStats ComputeCar(IRnDProfile research) =>
        GPEventManager.HasInstance
            ? RnDHelpers.ApplyPiLimit(base.ComputeCar(research), GrandPrixRaceMode.CappedPi)
            : base.ComputeCar(research);

    private void InitializeRace()
    {
        if (
            GPEventManager.TryGetInstance is not { CurrentEvent: { } grandPrix } events
            || grandPrix.GetSerieById(events.CurrentSerieId) is not { } serie
        )
        {
            _raceData.Hide();
            return;
        }
        _raceData.Show();
        _raceData.Initialize(grandPrix, serie, serie.GetGPEventSessionDescriptionIndex(events.CurSessionUID));
    }
}
