namespace Zorvik.Inputs;

/// <summary>Something that a player can do, whatever he does it with.</summary>
public interface IPlayerAction
{
    /// <summary>The number of an <see cref="InputActionType"/>.</summary>
    int Id { get; }
    string Name { get; }
    InputControlType FirstInputControlType { get; }
    InputControlType[] AllInputControlsType { get; }
}
