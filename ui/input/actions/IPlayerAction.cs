namespace Zorvik.Inputs;

/// <summary>An action of the player, regardless of the controls that it is bound to.</summary>
public interface IPlayerAction
{
    /// <summary>The value of an <see cref="InputActionType"/>.</summary>
    int Id { get; }
    string Name { get; }
    InputControlType FirstInputControlType { get; }
    InputControlType[] AllInputControlsType { get; }
}
