/*
 * Computes one signed axis from a negative and a positive action, whose values must already be up
 * to date for the tick. A missing action counts as 0.
 */
namespace Zorvik.Inputs;

/// <summary>Combines two opposed actions, such as left and right, into one value. Only the stronger action counts.</summary>
public class PlayerOneAxisAction : OneAxisInputControl, IPlayerAction
{
    private readonly PlayerAction? _negativeAction;
    private readonly PlayerAction? _positiveAction;

    public PlayerOneAxisAction(int id, string name, PlayerAction? negativeAction, PlayerAction? positiveAction)
    {
        Id = id;
        Name = name;
        Raw = true;
        _negativeAction = negativeAction;
        _positiveAction = positiveAction;
    }

    public int Id { get; }
    public string Name { get; }

    /// <summary>
    /// The positive action is asked only if there is no negative one.
    /// </summary>
    public InputControlType FirstInputControlType => (_negativeAction ?? _positiveAction)?.FirstInputControlType ?? InputControlType.None;

    /// <summary>
    /// Negative controls come first. A hold action passes the same action for both sides, so its
    /// controls appear twice.
    /// </summary>
    public InputControlType[] AllInputControlsType =>
        [.. _negativeAction?.AllInputControlsType ?? [], .. _positiveAction?.AllInputControlsType ?? []];

    public virtual void Update(ulong updateTick, float deltaTime) =>
        CommitWithValue(Utility.ValueFromSides(_negativeAction?.Value ?? 0f, _positiveAction?.Value ?? 0f), updateTick, deltaTime);
}
