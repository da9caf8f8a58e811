/*
 * Builds a new value from the member values that a property grid passes, since a changed boxed
 * copy wouldn't reach the edited property by itself. GetCreateInstanceSupported makes the grid ask
 * CreateInstance for that value.
 */
using System.Collections;
using System.ComponentModel;
using System.Globalization;

namespace Zorvik.Common;

/// <summary>Lets property editors change single members of a value type.</summary>
public class ValueTypeTypeConverter : ExpandableObjectConverter
{
    public override bool GetCreateInstanceSupported(ITypeDescriptorContext? context) => true;

    public override object? CreateInstance(ITypeDescriptorContext? context, IDictionary propertyValues)
    {
        ArgumentNullException.ThrowIfNull(propertyValues);
        Type type = context?.PropertyDescriptor?.PropertyType
            ?? throw new ArgumentException("No property is being edited", nameof(context));
        object instance = Activator.CreateInstance(type)!;
        foreach (DictionaryEntry entry in propertyValues)
        {
            // The value stays boxed in an object, so each SetValue changes the same box. Keys
            // without a public writable property are skipped, and those members keep their initial
            // value.
            if (type.GetProperty((string)entry.Key) is { CanWrite: true } property)
                property.SetValue(instance, Convert.ChangeType(entry.Value, property.PropertyType, CultureInfo.InvariantCulture));
        }
        return instance;
    }
}
