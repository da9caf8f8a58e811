using Zorvik.Network;

namespace Zorvik.Assets.Catalogs;

/// <summary>
/// Builds the services' rules for one area of the game, such as the career. <see cref="GameRules.GetAreaRules{T}"/> finds them by their class.
/// </summary>
internal interface IAreaRules
{
    static abstract object BuildRules();
}
