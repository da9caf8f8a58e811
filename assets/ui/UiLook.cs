/*
 * Finds sprites and fonts by reflection over the public static fields of the holder classes, so a
 * field added there is listed without a change here.
 */
using System.Reflection;

namespace Zorvik.Assets.Ui;

/// <summary>The shapes and fonts of all screens.</summary>
internal sealed class UiLook : SharedAssets
{
    protected override IEnumerable<(string Path, EngineObject Asset)> Assets =>
        Public<Sprite>(typeof(UiShapes)).Concat(Public<Sprite>(typeof(VolumeIcons))).Concat(Public<Font>(typeof(UiStyle)));

    private static IEnumerable<(string Path, EngineObject Asset)> Public<T>(Type holder)
        where T : EngineObject
    {
        // The path follows the field's name, so `UiShapes.Round` becomes `Ui/UiShapes/Round` and
        // renaming the field changes it. Properties and fields of derived types are skipped.
        return holder
            .GetFields(BindingFlags.Public | BindingFlags.Static)
            .Where(static field => field.FieldType == typeof(T))
            .Select(field => ($"Ui/{holder.Name}/{field.Name}", (EngineObject)field.GetValue(null)!));
    }
}
