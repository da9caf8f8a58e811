/*
 * Switches between a win and a lose object once a race is complete, by comparing the rankings of
 * the player and the rival.
 */
namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows whether the player won against a single opponent.</summary>
public sealed class MultiplayerEndRacePanel : GenericEndRacePanel
{
    [Authored]
    internal SceneObject _winObject = null!;

    [Authored]
    internal SceneObject _loseObject = null!;

    public override void UpdateUI(FinishState state)
    {
        // If either racer is missing, both objects keep their state.
        if (state != FinishState.RaceComplete || RaceMode is not { MainRacer.Actor: { } player, RivalRacer.Actor: { } rival })
            return;
        // A lower ranking is better: 1 against 2 wins.
        bool isWinner = player.RaceRanking < rival.RaceRanking;
        _winObject.SetActive(isWinner);
        _loseObject.SetActive(!isWinner);
    }

    public override void Reset()
    {
        _winObject.SetActive(false);
        _loseObject.SetActive(false);
        base.Reset();
    }
}
