/// <summary>Part of a race's display that needs to know whose race it shows.</summary>
public interface IRacerViewUI
{
    void Init(RacerView view);
}
