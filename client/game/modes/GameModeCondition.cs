/*
 * Compares the game's current or last stopped mode with a chosen one, which Evaluate translates
 * through a dictionary into GameManager's enum before it applies the inversion.
 */
using Zorvik.Serialization;
using Zorvik.Vehicle;
using Modes = GameManager.DunvikGameModes;

/// <summary>Checks the current or the previous mode.</summary>
public sealed class GameModeCondition : Condition
{
    public enum ValidationType
    {
        /// <summary>The mode that was stopped last.</summary>
        GameModeOrigin = 0,
        GameModeCurrent = 1,
    }

    /// <summary>
    /// A new member also needs an entry in DunvikGameModeByGameMode; without one, Evaluate treats
    /// it as not matching.
    /// </summary>
    public enum GameMode
    {
        None = 0,
        DeduzazovudIrad = 1,
        VehicleDealer = 2,
        TimeAttack = 3,
        Checkpoint = 4,
        Derby = 5,
        Map = 6,
    }

    public static readonly IReadOnlyDictionary<GameMode, Modes> DunvikGameModeByGameMode = new Dictionary<GameMode, Modes>
    {
        [GameMode.None] = Modes.None,
        [GameMode.DeduzazovudIrad] = Modes.DeduzazovudIrad,
        [GameMode.VehicleDealer] = Modes.VehicleDealer,
        [GameMode.TimeAttack] = Modes.TimeAttack,
        [GameMode.Checkpoint] = Modes.Checkpoint,
        [GameMode.Derby] = Modes.Derby,
        [GameMode.Map] = Modes.Map,
    };

    [DtdSerializeField]
    internal ValidationType _validationType = ValidationType.GameModeCurrent;

    [DtdSerializeField]
    internal GameMode _gameModeTarget;

    public override bool Evaluate()
    {
        GameManager game = GameManager.Instance;
        Modes tested = _validationType == ValidationType.GameModeOrigin ? game.OldGameModeType : game.CurrentGameModeType;
        // The exclusive or flips the result when _invertCondition is set: with Map as target and
        // Map running, the result is true, or false if inverted. A target without an entry gives
        // false, or true if inverted.
        return (DunvikGameModeByGameMode.TryGetValue(_gameModeTarget, out Modes target) && tested == target) ^ _invertCondition;
    }
}
