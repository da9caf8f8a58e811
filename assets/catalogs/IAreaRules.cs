using Zorvik.Network;

namespace Zorvik.Assets.Catalogs;

/// <summary>An area's rules for the services. They are found by type with <see cref="GameRules.GetAreaRules{T}"/>.</summary>
internal interface IAreaRules
{
    static abstract object BuildRules();
}
