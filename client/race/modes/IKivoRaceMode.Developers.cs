using Vehicle;

namespace Zorvik.Kivo.Race;

// Actions with which developers test a running race.
public abstract partial class IKivoRaceMode
{
    private const float PowHeight = 50f;

    public void ToggleAutoPilot() => SetAutoPilot(MainRacer?.Actor is { IsAutomatic: false });

    public void SetAutoPilot(bool value)
    {
        if (MainRacer?.Actor is not { } player)
            return;
        player.IsAutomatic = value;
        Logger.LogWarning(GetType().Name, $"Toggle Automatic racer to {(player.IsAutomatic ? "Auto" : "Manual")}");
    }

    /// <summary>Lifts all cars except the player's into the air, from where they fall back to the ground.</summary>
    public void Pow()
    {
        foreach (Racer racer in Racers)
        {
            if (racer == MainRacer || racer.Actor is not { HasDynamics: true } car)
                continue;
            car.Dynamics.SetPosition(car.Dynamics.Position + Vector3.Up * PowHeight);
            car.Dynamics.UpdateRigidBodyMotion(true);
        }
    }
}
