namespace Zorvik.UI;

/// <summary>
/// Marks a control that begins a race, or pays, accepts or ends something. Where the game has selected it by itself, keys and gamepads press it only
/// after a pause.
/// </summary>
public sealed class Commitment : Component;
