using Database;
using QuorProfile;
using SeasonalContent;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;

namespace Zorvik.UI;

/// <summary>A tier, race or reward of a car event.</summary>
public abstract class ICarEventStepUI : Component
{
    public enum State
    {
        Locked = 0,
        Current = 1,
        Finished = 2,
    }

    private State _currentState = State.Current;
    private CarEventDescription? _carEventDesc;
    private CarEventUI? _carEventUI;

    public State CurrentState => _currentState;
    public CarEventDescription CarEventDesc => _carEventDesc!;
    public CarEventUI CarEventUI => _carEventUI!;

    protected static SeasonalContentCatalog? SeasonalCatalog => DatabaseManager.TryGetInstance?.GetCatalog<SeasonalContentCatalog>();
    protected static MapElementCatalog? MapElementCatalog => Brenik.Catalogs.MapElement.MapElementCatalog.Current;

    /// <summary>The player's progress on the map.</summary>
    protected static QuorPlayerProfile? PlayerProfile => QuorPlayerProgressionHelper.GetProfile();

    protected QuorCarEventProfile CarEventProfile => CarEventUI.CarEventProfile;

    public void Init(CarEventDescription description, CarEventUI screen)
    {
        _carEventDesc = description;
        _carEventUI = screen;
    }

    /// <summary>Called when the player may have made progress.</summary>
    public virtual void Refresh() { }

    public virtual void LoadImage() { }

    public virtual void UnloadImage() { }

    public virtual void SetState(State state) => _currentState = state;

    protected override void OnDestroy()
    {
        _carEventDesc = null;
        _carEventUI = null;
    }

    /// <summary>Loads a picture. Logs an error instead of throwing if the picture can't be loaded.</summary>
    /// <param name="what">Name of the picture in the log.</param>
    protected void Load(ChampionshipDiapoLoader loader, Image picture, string name, string what)
    {
        try
        {
            loader.BeginLoadDiapoSprite(picture, name);
        }
        catch (Exception error)
        {
            Logger.LogError(GetType().Name, $"Error while trying to load the {what} : {error.Message}", error);
        }
    }
}
