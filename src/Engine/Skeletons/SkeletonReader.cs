using System.Numerics;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>
/// Reads "name.skeleton.json", made to be written by hand beside the drawing that the figure was cut from:
/// <code>
/// {
///   "origin": [210, 926],                   // the point of the drawing on which the figure stands
///   "scale": 0.025,                         // units for one of its pixels
///   "mix": 0.2, "mixes": { "Idle > Wave": 0.1 },
///   "bones": { "body": { "at": [210, 420] }, "arm": { "in": "body", "at": [270, 268], "tip": [310, 378] } },
///   "slots": { "arm": "arm", "eyes": { "bone": "head", "show": "open" } },        // from back to front
///   "constraints": { "reach": { "ik": ["arm", "forearm"], "to": "hand", "values": [0, 1] } },
///   "skins": [{ "name": "default", "attachments": { "arm": "arm", "eyes": { "open": "eyes", "closed": "lids" } } }],
///   "clips": { "Idle": { "length": 4, "curve": "inOut",
///     "bones": { "body": { "scale": [[0, 1, 1], [2, 1, 1.02], [4, 1, 1]] } },
///     "slots": { "eyes": { "show": [[1, "closed"], [1.1, "open"]] } },
///     "events": [[1, "blink"]] } }
/// }
/// </code>
/// Bones and pictures stand where the drawing has them ("at" counts down from its upper left). Keys say what changes
/// from there: "move" in pixels to the right and up, "turn" in degrees anticlockwise, "scale", "shear". A key has its
/// time, its values and, if wanted, the curve to the next one: a name or the four numbers of a Bézier curve.
/// "moveScale" gives the file's "move" keys another measure than pixels, in units.
/// <para>
/// A file that names another skeleton in "from" shares all of it. Its bones, slots and constraints change those of the
/// same name there, and its skins and clips take their place. A clip may play others in a row ("play"), a second row on
/// top ("over") and its own keys over both: see <see cref="ClipRow"/>.
/// </para>
/// </summary>
internal sealed class SkeletonReader
{
    private static readonly string[] Sections = ["bones", "slots", "constraints"];

    private readonly SkeletonData _data = new();
    private readonly AssetFile _file;
    private readonly JObject _json;
    /// <summary>Bones, slots and constraints, together with those of the skeleton that the file names in "from".</summary>
    private JObject _frame = [];

    private SkeletonReader(AssetFile file, JObject json) => (_file, _json) = (file, json);

    /// <summary>Reads a skeleton. Its pictures lie beside the file or below it. What is missing is reported, and the rest is read.</summary>
    public static SkeletonData Read(AssetFile file)
    {
        var reader = new SkeletonReader(file, file.Json);
        file.Keep(reader._data);
        reader.ReadAll();
        return reader._data;
    }

    public static SkeletonData Read(AssetFile file, JObject json)
    {
        var reader = new SkeletonReader(file, json);
        reader.ReadAll();
        return reader._data;
    }

    private void ReadAll()
    {
        var folder = _file.Address[..(_file.Address.LastIndexOf('/') + 1)];
        _json.Expect(Report, "a skeleton", "from", "origin", "scale", "moveScale", "mix", "mixes", "bones", "slots", "constraints", "skins", "clips");
        if (_json["from"] is { } from)
            TakeOver((string)from!);
        Change(_frame, _json);
        if (_data.Base is null)
            _data.Written = _frame;
        else
            foreach (var section in Sections)
                if (_json[section] is { } changes)
                    _data.Written[section] = changes;
        ReadBones();
        ReadSlots();
        ReadConstraints();
        var skins = new SkinReader(_data, name => _file.Store.Load<Sprite>(folder + name), _data.Scale, Report);
        foreach (var skin in _json["skins"] ?? new JArray())
        {
            var taken = _data.FindSkin((string?)skin["name"] ?? "");
            skins.Read((JObject)skin);
            if (taken is not null)
                _data.RemoveSkin(taken);
        }
        new ClipReader(_data, _json["moveScale"].ToNumber(_data.Scale), _file.Name, Report).Read(_json["clips"]);
        _data.Close();
    }

    // Keys name bones and slots by their number, and new ones come last, so clips and skins are shared and not read again.
    private void TakeOver(string address)
    {
        if (_file.Store.Load<SkeletonData>(address) is not { Setup.Bones.Length: > 0 } other)
            throw new FormatException($"there is no finished skeleton {address}");
        (_data.Scale, _data.Origin, _data.Mix, _data.DeformLength, _data.DefaultSkin) = (other.Scale, other.Origin, other.Mix, other.DeformLength, other.DefaultSkin);
        (_data.Base, _frame) = (other, FrameOf(other));
        _data.SkinList.AddRange(other.SkinList);
        _data.ClipList.AddRange(other.ClipList);
        foreach (var (pair, seconds) in other.Mixes)
            _data.Mixes[pair] = seconds;
    }

    /// <summary>
    /// The bones, slots and constraints of a skeleton, with those that it takes over. They are put together anew each time, because most figures take
    /// over another one's frame, and would all keep the whole of it.
    /// </summary>
    private static JObject FrameOf(SkeletonData data)
    {
        if (data.Base is null)
            return (JObject)data.Written.DeepClone();
        var frame = FrameOf(data.Base);
        Change(frame, data.Written);
        return frame;
    }

    private static void Change(JObject frame, JObject changes)
    {
        foreach (var section in Sections)
        {
            var (before, merged) = (frame[section], Merged(frame[section], changes[section]));
            // Setting a part copies it, even where it already is.
            if (!ReferenceEquals(before, merged))
                frame[section] = merged;
        }
    }

    private static JToken Merged(JToken? taken, JToken? own)
    {
        if (taken is not JObject parts || own is not JObject changes)
            return own ?? taken ?? new JObject();
        foreach (var (name, change) in changes)
        {
            // The short form of a slot is the name of its bone.
            if (parts[name] is JValue bone)
                parts[name] = new JObject { ["bone"] = bone };
            if (parts[name] is not JObject part || change is not JObject fields)
                parts[name] = change;
            else
                foreach (var (field, value) in fields)
                    part[field] = value;
        }
        return parts;
    }

    private void Report(string fault) => _file.Store.Report($"{_file.Name}: {fault}");

    private void ReadBones()
    {
        _data.Scale = _json["scale"].ToNumber(_data.Scale);
        _data.Origin = _json["origin"]?.ToVector() ?? _data.Origin;
        _data.Mix = _json["mix"].ToNumber(_data.Mix);
        foreach (var (pair, seconds) in (JObject?)_json["mixes"] ?? [])
            if (pair.Split('>', StringSplitOptions.TrimEntries) is [var from, var to])
                _data.Mixes[(from, to)] = (float)seconds!;

        var tips = new List<(BoneData Bone, Vector2 At)>();
        _frame["bones"].ReadParts(_file.Name, (name, value) =>
        {
            var json = (JObject)value;
            json.Expect(Report, $"bone {name}", "in", "at", "turn", "scale", "inherit", "tip");
            var parent = FindBone((string?)json["in"], $"bone {name}");
            var at = json["at"] is { } place ? _data.FromDrawing(place.ToVector(), _data.Scale) : parent?.SetupWorld.Translation ?? default;
            if (parent is not null && Matrix3x2.Invert(parent.SetupWorld, out var inverse))
                at = Vector2.Transform(at, inverse);
            var setup = new BonePlace(at, json["turn"].ToNumber(0), json["scale"].ToVector(1), default);
            var inherit = Enum.Parse<BoneInherit>((string?)json["inherit"] ?? nameof(BoneInherit.All));
            var bone = new BoneData(_data.BoneList.Count, name, parent, inherit, setup);
            bone.SetupWorld = Skeleton.Under(parent?.SetupWorld ?? Matrix3x2.Identity, setup.ToMatrix(), inherit);
            _data.BoneList.Add(bone);
            if (json["tip"] is { } tip)
                tips.Add((bone, _data.FromDrawing(tip.ToVector(), _data.Scale)));
            else if (parent is not null && parent.Tip == default)
                tips.Add((parent, bone.SetupWorld.Translation));
        });
        // A bone points at the place that the file names, or at the first bone that hangs on it.
        foreach (var (bone, at) in tips)
            if (bone.Tip == default && Matrix3x2.Invert(bone.SetupWorld, out var inverse))
                bone.Tip = Vector2.Transform(at, inverse);
        foreach (var bone in _data.BoneList)
            if (bone.Tip == default)
                bone.Tip = Vector2.UnitX;
    }

    private void ReadSlots() =>
        _frame["slots"].ReadParts(_file.Name, (name, value) =>
        {
            var json = value as JObject ?? new JObject { ["bone"] = value };
            json.Expect(Report, $"slot {name}", "bone", "show", "color", "blend");
            if (FindBone((string?)json["bone"], $"slot {name}") is not { } bone)
                return;
            // With "show": null the slot begins empty.
            var shown = json.ContainsKey("show") ? (string?)json["show"] : name;
            var blend = Enum.Parse<Blend>((string?)json["blend"] ?? nameof(Blend.Normal));
            _data.SlotList.Add(new(_data.SlotList.Count, name, bone, shown, json["color"].ToColor(), blend));
        });

    private void ReadConstraints() =>
        _frame["constraints"].ReadParts(_file.Name, (name, value) =>
        {
            var json = (JObject)value;
            json.Expect(Report, $"constraint {name}", "ik", "transform", "path", "to", "along", "values", "onlyInSkins");
            var kind = json.ContainsKey("ik") ? "ik" : json.ContainsKey("transform") ? "transform" : "path";
            var bones = FindBones(json[kind], name);
            var onlyInSkins = (bool?)json["onlyInSkins"] ?? false;
            var to = kind == "path" ? null : FindBone((string?)json["to"], $"constraint {name}");
            var line = FindBones(json["along"], name);
            if (bones.Length == 0 || (kind == "path" ? line.Length < 2 : to is null))
            {
                Report($"constraint {name} is left out");
                return;
            }
            _data.ConstraintList.Add(kind switch
            {
                "ik" => new IkConstraint(name, Values(1, 1), onlyInSkins, bones[0], bones.ElementAtOrDefault(1), to!),
                "transform" => new TransformConstraint(name, Values(1, 1, 1), onlyInSkins, bones, to!),
                _ => new PathConstraint(name, Values(0, 1f / bones.Length, 1, 1), onlyInSkins, bones, line),
            });

            Vector4 Values(float x, float y, float z = 0, float w = 0) => ClipReader.ToValues(json["values"] as JArray ?? [], 0, new(x, y, z, w));
        });

    private BoneData[] FindBones(JToken? names, string constraint) =>
        [.. (names ?? new JArray()).Select(n => FindBone((string?)n, $"constraint {constraint}")).OfType<BoneData>()];

    private BoneData? FindBone(string? name, string user)
    {
        if (name is null)
            return null;
        var bone = _data.FindBone(name);
        if (bone is null)
            Report($"there is no bone {name} for {user}");
        return bone;
    }
}
