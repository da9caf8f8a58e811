using System.Reflection;
using System.Runtime.CompilerServices;

namespace Reach;

/// <summary>Finds the code that runs without being called by other code. Types that the game finds by reflection must be added here.</summary>
internal static class Starts
{
    private const BindingFlags Declared =
        BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static IEnumerable<MemberInfo> OfGame(Build build)
    {
        Type content = build.Find("Zorvik.Assets.ContentPiece"),
            texts = build.Find("Zorvik.Assets.Texts.IScreenTexts");
        Type startsEarly = build.Find("StaticConstructorAttribute"),
            gathers = build.Find("Zorvik.Assets.GathersAttribute");
        Type[] made = [content, build.Find("Zorvik.Servers.IServiceArea"), build.Find("Zorvik.Achievements.AchievementAgent")];
        Type[] gathered =
        [
            .. build
                .Shipped.SelectMany(static assembly => assembly.GetTypes())
                .SelectMany(static type => type.GetMethods(Declared))
                .SelectMany(method => method.GetCustomAttributesData())
                .Where(mark => mark.AttributeType == gathers)
                .Select(static mark => (Type)mark.ConstructorArguments[0].Value!)
                .Distinct(),
        ];
        var found = new List<MemberInfo?> { build.Game.EntryPoint };
        foreach (Assembly assembly in build.Shipped)
        {
            foreach (Type type in assembly.GetTypes())
            {
                if (Array.Exists(made, type.IsAssignableTo))
                    found.Add(type);
                if (Array.Exists(gathered, type.IsAssignableTo))
                    found.AddRange(type.GetMethods(Declared).Where(static method => method.IsStatic));
                if (type.IsAssignableTo(texts))
                    found.Add(type.GetProperty("Texts", Declared)?.GetMethod);
                if (type.IsDefined(startsEarly, inherit: true))
                    found.Add(type.TypeInitializer);
                found.AddRange(
                    type.GetMethods(Declared)
                        .Where(static method => method.Name == "StaticConstructor" || method.IsDefined(typeof(ModuleInitializerAttribute)))
                );
            }
        }
        return found.OfType<MemberInfo>();
    }

    /// <summary>Returns all methods and types of an assembly. Scenes and tests run without being called by other code.</summary>
    public static IEnumerable<MemberInfo> OfAll(Assembly assembly) =>
        assembly.GetTypes().SelectMany(static type => type.GetMethods(Declared).Append<MemberInfo>(type));
}
