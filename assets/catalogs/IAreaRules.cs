using Zorvik.Network;

namespace Zorvik.Assets.Catalogs;

/// <summary>
/// The services' rules for one area of the game, such as the career. The services find them by type with <see cref="GameRules.GetAreaRules{T}"/>.
/// </summary>
internal interface IAreaRules
{
    static abstract object BuildRules();
}
