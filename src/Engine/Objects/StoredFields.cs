using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// The fields of a class that files fill and copies take over: public ones, and others marked <see cref="StoredAttribute"/>. They are looked up once
/// for each class.
/// </summary>
internal sealed class StoredFields
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// The number of copies after which a class gets a compiled copier. Compiling it takes as long as some hundred copies without one, and most
    /// classes are never copied so often.
    /// </summary>
    private const int CopiesBeforeCompiling = 200;

    private static readonly ConcurrentDictionary<Type, StoredFields> ByType = new();

    private readonly Dictionary<string, StoredField> _byName = [];
    private readonly Type _type;
    private readonly bool _canBeMade;
    private volatile FieldCopier _copy;
    private int _copies;

    private StoredFields(Type type)
    {
        var fields = new List<StoredField>();
        for (var at = type; at is not null && at != typeof(Component) && at != typeof(EngineObject) && at != typeof(object); at = at.BaseType)
            fields.InsertRange(0, at.GetFields(Declared).Where(IsStored).Select(f => new StoredField(f)));
        All = [.. fields];
        foreach (var field in All)
            _byName[field.Name] = _byName[field.Info.Name] = field;
        Parts = All.Length == 0 && !type.IsArray ? PartsOf(type) : null;
        _canBeMade = !type.IsAbstract && (type.IsValueType || type.GetConstructor(Declared, Type.EmptyTypes) is not null);
        (_type, _copy) = (type, CopyByReflection);
    }

    public StoredField[] All { get; }

    /// <summary>
    /// The constructor's parameters, for a record that takes all its values there, as in "record struct Key(float Time, float Value)". Null for other
    /// classes.
    /// </summary>
    public ParameterInfo[]? Parts { get; }

    public static StoredFields Of(Type type) => ByType.GetOrAdd(type, static t => new(t));

    /// <summary>Finds a field by its declared name. That of an auto-property is found by the property's name as well.</summary>
    public StoredField? Find(string name) => _byName.GetValueOrDefault(name);

    public object Create() => _canBeMade
        ? Activator.CreateInstance(_type, nonPublic: true)!
        : throw new ArgumentException($"{_type.Name} cannot be made: it needs a constructor without parameters");

    /// <summary>
    /// Copies all stored fields. A reference to an object in <paramref name="twins"/>, which is copied as well, then leads to its copy there.
    /// </summary>
    public void Copy(object from, object to, Dictionary<object, object> twins)
    {
        (from as IReadFromFile)?.OnBeforeSerialize();
        _copy(from, to, twins);
        (to as IReadFromFile)?.OnAfterDeserialize();
    }

    private static bool IsStored(FieldInfo field) =>
        !field.IsInitOnly && (field.FieldType == typeof(Ease) || !typeof(Delegate).IsAssignableFrom(field.FieldType))
        && (field.IsPublic ? !field.IsDefined(typeof(NotStoredAttribute)) : field.IsDefined(typeof(StoredAttribute)));

    private static ParameterInfo[]? PartsOf(Type type) => type.GetConstructors()
        .Select(c => c.GetParameters())
        .FirstOrDefault(parts => parts.Length > 0 && parts.All(p => p.Name is { } name && type.GetProperty(name)?.PropertyType == p.ParameterType));

    private void CopyByReflection(object from, object to, Dictionary<object, object> twins)
    {
        if (++_copies == CopiesBeforeCompiling)
            Task.Run(() => _copy = StoredCopy.Compile(_type, All));
        StoredCopy.Reflect(All, from, to, twins);
    }
}

internal sealed class StoredField
{
    private readonly Lazy<bool> _mayBeEmpty, _itemsMayBeEmpty;

    public StoredField(FieldInfo info)
    {
        Info = info;
        Name = info.Name is ['<', ..] hidden ? hidden[1..hidden.IndexOf('>')] : info.Name;
        IsKeptOnOverwrite = info.IsDefined(typeof(KeepOnOverwriteAttribute));
        _mayBeEmpty = new(() => IsOpen || new NullabilityInfoContext().Create(info).WriteState != NullabilityState.NotNull);
        _itemsMayBeEmpty = new(() => new NullabilityInfoContext().Create(info) is var declared
            && (declared.ElementType ?? declared.GenericTypeArguments.FirstOrDefault())?.WriteState == NullabilityState.Nullable);
    }

    public FieldInfo Info { get; }
    public string Name { get; }
    public bool IsKeptOnOverwrite { get; }
    /// <summary>Whether the field accepts null, as its declaration says: "Text?" does, "Text" does not.</summary>
    public bool MayBeEmpty => _mayBeEmpty.Value;
    /// <summary>Whether a list in the field accepts null entries: "List&lt;Text?&gt;" does, "List&lt;Text&gt;" does not.</summary>
    public bool ItemsMayBeEmpty => _itemsMayBeEmpty.Value;

    /// <summary>Whether the field is declared with a type parameter, such as "TValue", which does not say whether it accepts null.</summary>
    public bool IsOpen => Info.DeclaringType is { IsGenericType: true } type
        && ((FieldInfo)type.GetGenericTypeDefinition().GetMemberWithSameMetadataDefinitionAs(Info)).FieldType.IsGenericParameter;
}
