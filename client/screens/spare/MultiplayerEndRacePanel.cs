namespace Zorvik.Kivo.Race.UI;

/// <summary>Tells who raced one other whether he won.</summary>
public sealed class MultiplayerEndRacePanel : GenericEndRacePanel
{
    [Authored] internal SceneObject _winObject = null!, _loseObject = null!;

    public override void UpdateUI(FinishState state)
    {
        if (state != FinishState.RaceComplete || RaceMode is not { MainRacer.Actor: { } player, RivalRacer.Actor: { } rival }) return;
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
