using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>The car that the player drives.</summary>
public sealed class KivoPlayerCar
{
    public int ModelDescriptionUID { get; set; }

    public void Clear() => ModelDescriptionUID = 0;

    public bool SetFromJSON(JSONNode playerJSON)
    {
        if (playerJSON[Keys.Player.Vehicle.Value]?[Keys.Vehicle.ModelDescUID.Value] is not { } model) return false;
        ModelDescriptionUID = model.AsInt;
        return true;
    }
}
