using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>
/// Builds a tree of scene objects from a template file: first all objects and components, then their fields, so that a field may name an object
/// further down.
/// </summary>
internal sealed class TemplateReader
{
    private readonly AssetFile _file;
    private readonly StoredReader _fields;
    private readonly List<SceneObject> _written = [];
    private readonly List<Action> _later = [];
    private SceneObject _root = null!;
    private bool _drawsAhead;

    private TemplateReader(AssetFile file)
    {
        _file = file;
        _fields = new(file.Name, Find, file.Store.Report);
    }

    public static SceneObject Read(AssetFile file) => new TemplateReader(file).Read();

    private SceneObject Read()
    {
        var json = _file.Json;
        _drawsAhead = json["drawAhead"] is not JValue { Value: false };
        _root = Make(json, null);
        _file.Keep(_root);
        Fill(_root, json);
        foreach (var step in _later)
            step();
        return _root;
    }

    private SceneObject Make(JObject json, SceneObject? parent)
    {
        var name = Text(json, "name");
        if (Text(json, "from") is not { } from)
            return SceneObject.Template(name ?? "", parent);

        if (_file.Store.IsReading(from + _file.Loader.Ending))
            throw _fields.Fault(json["from"]!, $"{from} takes this template itself");
        if (_file.Store.Load<SceneObject>(from) is not { } original)
        {
            Report(json["from"]!, $"There is no template {from}");
            return SceneObject.Template(name ?? "", parent);
        }
        var copy = TreeCopy.Make([original], parent, true)[0];
        copy.Name = name ?? original.Name;
        // Objects without a layer of their own stand on layer 0 and take the parent's. The others stay on the layer that their file names.
        if (parent is not null)
            PassLayer(copy, 0, parent.Layer);
        return copy;
    }

    private void Fill(SceneObject o, JObject json)
    {
        _written.Add(o);
        // The layer comes first, because children take their parent's layer when they are made.
        if (json["layer"] is { } layer)
            Try(layer, () => PassLayer(o, o.Layer, ReadLayer(layer)));
        foreach (var member in json.Properties())
            Try(member.Value, () => Set(o, member.Name, member.Value));
        // The size comes after the fields of its component, which may hold a size as well.
        if (json["size"] is { } size)
            _later.Add(() => Try(size, () => SetSize(o, size)));
    }

    private void Set(SceneObject o, string member, JToken value)
    {
        switch (member)
        {
            case "name" or "from" or "layer" or "size" or "drawAhead":
                break;
            case "at":
                var place = ShortForms.Place(value);
                // Two numbers leave the depth as the original template has it.
                o.Transform.LocalPosition = value is JArray { Count: 2 } ? place with { Z = o.Transform.LocalPosition.Z } : place;
                break;
            case "scale":
                // Fewer than three numbers leave the depth alone, because a scaled depth could change the order in which the children are drawn.
                o.Transform.LocalScale = value is JArray { Count: 3 } ? ShortForms.Place(value)
                    : new(value is JArray ? ShortForms.Pair(value) : new(ShortForms.Number(value)), 1);
                break;
            case "turn":
                o.Transform.LocalRotation = ShortForms.Turn(value);
                break;
            case "active":
                o.SetActive((bool)value);
                break;
            case "components":
                AddComponents(o, Objects(value));
                break;
            case "children":
                AddChildren(o, Objects(value));
                break;
            default:
                Report(value, $"An object has no {member}");
                break;
        }
    }

    private void AddChildren(SceneObject o, IEnumerable<JObject> children)
    {
        // Only children that came with "from" can be changed here: two new children may share a name.
        var inherited = o.Children.ToList();
        foreach (var json in children)
        {
            var name = Text(json, "name");
            var known = inherited.Find(c => c.Name == name);
            if (json["remove"] is not null)
            {
                if (known is null)
                    Report(json, $"There is no {name} to remove");
                else
                    known.Destroy();
            }
            else if (known is not null && json["from"] is { } from)
            {
                Report(from, $"{name} is there already and cannot be another template as well");
            }
            else
            {
                Fill(known ?? Make(json, o), json);
            }
        }
    }

    private void AddComponents(SceneObject o, IEnumerable<JObject> components)
    {
        var named = new List<Component>();
        foreach (var json in components)
        {
            if (Text(json, "type") is not { } name)
            {
                Report(json, "A component has no type");
                continue;
            }
            var types = KnownTypes.Find(name, typeof(Component));
            if (types is not [var type])
            {
                Report(json["type"]!, types.Length == 0 ? $"There is no component {name}" : $"There are several components called {name}");
                continue;
            }

            var id = Text(json, "id");
            var component = o.Components.FirstOrDefault(c => c.GetType() == type && !named.Contains(c) && (id is null || c.Id == id));
            if (json["remove"] is not null)
            {
                if (component is null)
                    Report(json, $"There is no {name} to remove");
                else
                    component.Destroy();
                continue;
            }

            component ??= o.Attach(type);
            named.Add(component);
            component.Id = id ?? component.Id;
            if (json["enabled"] is { } enabled)
                Try(enabled, () => component.Enabled = (bool)enabled);
            _later.Add(() => _fields.Fill(component, json.Properties()
                .Where(p => p.Name is not ("type" or "id" or "enabled"))
                .Select(p => (p.Name, p.Value))));
        }
    }

    private static void SetSize(SceneObject o, JToken size) =>
        (o.Get<ISized>() ?? throw new FormatException("no component here has a size")).Size = ShortForms.Pair(size);

    // Moves an object and its children from one layer to another. Objects that stand on a layer of their own stay there.
    private static void PassLayer(SceneObject o, int before, int layer)
    {
        if (o.Layer != before)
            return;
        o.Layer = layer;
        foreach (var child in o.Children)
            PassLayer(child, before, layer);
    }

    private static int ReadLayer(JToken json) => json.Type == JTokenType.Integer ? (int)json
        : Layers.Find((string)json!) ?? throw new FormatException($"no layer is called {json}");

    /// <summary>
    /// Finds what a text refers to: "#Name" is an object of this file, "#Panel/Title" one inside the template that Panel takes, "#Name.id" one of
    /// several components. Any other text is the address of an asset.
    /// </summary>
    private object? Find(string text, Type type)
    {
        if (!text.StartsWith('#'))
        {
            var asset = _file.Store.Load(text, type);
            // A template is usually read shortly before it is shown, so its pictures are drawn ahead, unless it says that it holds far more than it
            // shows.
            if (_drawsAhead)
                (asset as Sprite)?.Prepare();
            return asset;
        }
        var path = text[1..];
        if (FindObject(path) is { } o)
            return PartOf(o, type, null);
        var dot = path.LastIndexOf('.');
        return dot > 0 && FindObject(path[..dot]) is { } owner ? PartOf(owner, type, path[(dot + 1)..]) : null;
    }

    private static object? PartOf(SceneObject o, Type type, string? id) =>
        type == typeof(SceneObject) ? o
        : type == typeof(Transform) ? o.Transform
        : o.Components.FirstOrDefault(c => type.IsInstanceOfType(c) && (id is null || c.Id == id));

    private SceneObject? FindObject(string path)
    {
        var names = path.Split('/');
        var at = Only(_written.Where(o => o.Name == names[0]), names[0]) ?? FindBelow(_root, names[0]);
        foreach (var name in names.AsSpan(1))
            at = at is null ? null : at.Find(name) ?? FindBelow(at, name);
        return at;
    }

    private static SceneObject? FindBelow(SceneObject o, string name) => Only(Below(o).Where(c => c.Name == name), name);

    private static SceneObject? Only(IEnumerable<SceneObject> found, string name) => found.Take(2).ToArray() switch
    {
        [] => null,
        [var one] => one,
        _ => throw new FormatException($"several objects are called {name}"),
    };

    private static IEnumerable<SceneObject> Below(SceneObject o) => o.Children.SelectMany(c => Below(c).Prepend(c));

    private static string? Text(JObject json, string member) => json[member] is JValue { Value: string text } ? text : null;

    private IEnumerable<JObject> Objects(JToken list)
    {
        foreach (var item in list as JArray ?? throw new FormatException("a list is expected"))
            if (item is JObject json)
                yield return json;
            else
                Report(item, $"{item.ToString(Formatting.None)} is no object");
    }

    private void Try(JToken at, Action step)
    {
        try
        {
            step();
        }
        catch (Exception e) when (e is FormatException or OverflowException or ArgumentException or InvalidCastException)
        {
            Report(at, $"{at.Path} cannot be {at.ToString(Formatting.None)}: {e.Message}");
        }
    }

    private void Report(JToken at, string reason) => _file.Store.Report(_fields.Fault(at, reason).Message);
}
