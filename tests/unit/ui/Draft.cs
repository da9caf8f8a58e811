using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Tests.Ui;

/// <summary>
/// Fills the empty fields of a component with new objects, for tests that need only a part of a screen. The objects are named after the fields.
/// </summary>
internal static partial class Draft
{
    private const int ItemsInList = 3;
    private const int Deepest = 3;
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static void Fill(this VerticalLayout column, Component component) => Fill(component, column, 0);

    private static void Fill(Component component, VerticalLayout column, int depth)
    {
        foreach (FieldInfo field in FieldsOf(component.GetType()))
        {
            if (field.GetValue(component) is { } present && present is not ICollection { Count: 0 })
                continue;
            string name = Words().Replace(field.Name.Trim('_'), " ").ToLowerInvariant();
            Type type = field.FieldType;
            Type item =
                type.IsArray ? type.GetElementType()!
                : type.IsGenericType ? type.GetGenericArguments()[0]
                : type;
            if (item == type)
                field.SetValue(component, Make(component, type, name, column, depth));
            else if (type.IsAssignableTo(typeof(IList)) && IsMade(item))
                field.SetValue(component, MakeList(i => Make(component, item, $"{name} {i + 1}", column, depth), type, item));
        }
    }

    private static IEnumerable<FieldInfo> FieldsOf(Type type)
    {
        if (type == typeof(Component) || type.BaseType is not { } above)
            return [];
        bool isScreen = GameAssemblies.Contains(type.Assembly) && type != typeof(BaseUIHandler) && type != typeof(IMenu);
        if (!isScreen)
            return FieldsOf(above);
        return FieldsOf(above).Concat(type.GetFields(Own).Where(static field => field.IsDefined(typeof(AuthoredAttribute))));
    }

    private static bool IsMade(Type type) =>
        type.IsAssignableTo(typeof(Component)) || type == typeof(SceneObject) || type == typeof(Sprite);

    private static object? Make(Component owner, Type type, string name, VerticalLayout column, int depth)
    {
        if (type == typeof(Sprite))
            return UiShapes.Sample;
        if (!IsMade(type) || type.IsAbstract || type.IsAssignableTo(typeof(IMenu)))
            return null;
        if (type == typeof(SceneObject))
            return Titled(column.Card(), name).SceneObject;
        if (type.IsAssignableTo(typeof(Transform)))
            return Titled(column.Card(), name).Transform;
        if (type == typeof(Label))
            return Value(column, name);
        if (type == typeof(LocalizedRichText))
            return Value(column, name).SceneObject.AddComponent<LocalizedRichText>();
        if (type == typeof(Image))
            return Named(column.Picture(), name);
        if (type == typeof(RawImage))
            return Named(UiKit.Box(column).Sized(height: 200f), name).SceneObject.AddComponent<RawImage>();
        if (type == typeof(Toggle))
            return Named(UiKit.CheckBox(Row(column, name)).Sized(UiStyle.RowHeight, UiStyle.RowHeight), name);
        if (type == typeof(Slider))
            return Named(UiKit.Slider(Row(column, name), 0.5f).Sized(300f, UiStyle.RowHeight), name);
        if (type == typeof(DropDown))
            return Named(UiKit.Choice(Row(column, name), 0).Sized(300f, UiStyle.RowHeight), name);
        if (type == typeof(TextField))
            return Named(UiKit.Field(Row(column, name), "").Sized(300f, UiStyle.RowHeight), name);
        if (type == typeof(ScrollView))
            return UiKit.List(column, out _).Sized(height: 300f);
        if (type == typeof(CanvasGroup))
            return Titled(column.Card(), name).SceneObject.AddComponent<CanvasGroup>();
        if (type.IsAssignableTo(typeof(Button)))
            return Press(owner, UiKit.Button(column, name).Sized(height: UiStyle.ButtonHeight), name);
        if (!GameAssemblies.Contains(type.Assembly) || depth == Deepest)
            return null;
        VerticalLayout card = Titled(column.Card(), name);
        Component part = card.SceneObject.AddComponent(type);
        Fill(part, card, depth + 1);
        return part;
    }

    private static object MakeList(Func<int, object?> make, Type type, Type item)
    {
        var made = Array.CreateInstance(item, ItemsInList);
        for (int i = 0; i < ItemsInList; i++)
            made.SetValue(make(i), i);
        return type.IsArray ? made : Activator.CreateInstance(type, made)!;
    }

    private static Label Value(VerticalLayout column, string name)
    {
        HorizontalLayout row = Row(column, name);
        return Named(UiKit.Fit(UiKit.Text(row, UiStyle.Action, "", alignment: UiAnchor.MiddleRight)).Sized(360f, UiStyle.FactHeight), name)
            .Sample(name);
    }

    private static HorizontalLayout Row(VerticalLayout column, string name)
    {
        HorizontalLayout row = column.ListRow(UiStyle.FactHeight);
        UiKit.Fit(UiKit.Text(row, UiStyle.Small, name, UiStyle.Muted)).Sized(200f, UiStyle.FactHeight, flexible: 1f);
        return row;
    }

    private static VerticalLayout Titled(VerticalLayout card, string name)
    {
        UiKit.Text(card, UiStyle.Small, name, UiStyle.Muted).Sized(height: 30f);
        return Named(card, name);
    }

    private static T Named<T>(T target, string name)
        where T : Component
    {
        target.Name = name;
        return target;
    }

    /// <summary>
    /// Connects a button to the method that matches its name. "close button" calls Close or, without such a method, OnCloseButtonPressed.
    /// </summary>
    private static Button Press(Component owner, Button button, string name)
    {
        string action = name.Replace("button", "").Replace(" ", "");
        if (action.Length == 0)
            return button;
        MethodInfo? method = owner
            .GetType()
            .GetMethods(BindingFlags.Instance | BindingFlags.Public)
            .Where(static method => method.ReturnType == typeof(void) && method.GetParameters().Length == 0 && !method.IsSpecialName)
            .Where(method => method.Name.Contains(action, StringComparison.OrdinalIgnoreCase))
            .MinBy(static method => method.Name.Length);
        return method is null ? button : button.OnClick(method.CreateDelegate<Action>(owner));
    }

    [GeneratedRegex("(?<=[a-z0-9])(?=[A-Z])")]
    private static partial Regex Words();
}
