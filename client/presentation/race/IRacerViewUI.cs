/// <summary>Part of the race HUD that needs to know which racer it shows.</summary>
public interface IRacerViewUI
{
    void Init(RacerView view);
}
