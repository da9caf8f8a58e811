namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A marker on the league path. Its position stands for a number of cups.</summary>
public class LeagueStepMarker : Component
{
    private int _cupPoints;
    private bool _reached;

    public int CupPoints => _cupPoints;

    /// <summary>Whether the player has ever had this many cups.</summary>
    public bool Reached => _reached;

    /// <param name="pixelPosX">Distance from the start of the path.</param>
    public void SetPosition(int pixelPosX)
    {
        var place = (UiRect)Transform;
        place.AnchoredPosition = new Vector2(pixelPosX, place.AnchoredPosition.Y);
    }

    public void SetCups(int cupPoints) => _cupPoints = cupPoints;

    public virtual void SetCupsAndPosition(int cupPoints, int pixelPosX)
    {
        SetCups(cupPoints);
        SetPosition(pixelPosX);
    }

    public virtual void SetReached(bool reached) => _reached = reached;

    public virtual void SetCurrentCupValue(int currentCupValue) { }
}

/// <summary>Shows a number of cups.</summary>
public sealed class LeagueValueStepMarker : LeagueStepMarker
{
    [Authored]
    internal Label _stepValueText = null!;

    public void SetValueText(string valueText) => _stepValueText.Text = valueText;
}

/// <summary>The name of a league at the start of its section of the path.</summary>
public sealed class LeagueNameStepMarker : LeagueStepMarker
{
    [Authored]
    internal Label _leagueNameText = null!;

    public void SetLeagueName(string leagueName) => _leagueNameText.Text = leagueName;
}
