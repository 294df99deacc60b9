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
/// from there: "move" in pixels to the right and up, "turn" in degrees anticlockwise, "scale", "shear"; a key is its
/// time, its values and, if wanted, the curve to the next one: a name or the four numbers of a Bézier curve.
/// </summary>
internal sealed class SkeletonReader
{
    private readonly SkeletonData _data = new();
    private readonly AssetFile _file;
    private readonly JObject _json;

    private SkeletonReader(AssetFile file) => (_file, _json) = (file, file.Json);

    /// <summary>Pictures lie beside the file or below it. What is missing is reported, and the rest is read.</summary>
    public static SkeletonData Read(AssetFile file)
    {
        var reader = new SkeletonReader(file);
        file.Keep(reader._data);
        reader.ReadAll();
        return reader._data;
    }

    private void ReadAll()
    {
        var folder = _file.Address[..(_file.Address.LastIndexOf('/') + 1)];
        ReadBones();
        ReadSlots();
        ReadConstraints();
        var skins = new SkinReader(_data, name => _file.Store.Load<Sprite>(folder + name), _data.Scale, Report);
        foreach (var skin in _json["skins"] ?? new JArray())
            skins.Read((JObject)skin);
        new ClipReader(_data, _file.Name, Report).Read(_json["clips"]);
        _data.Close();
    }

    private void Report(string fault) => _file.Store.Report($"{_file.Name}: {fault}");

    private void ReadBones()
    {
        _json.Expect(Report, "a skeleton", "origin", "scale", "mix", "mixes", "bones", "slots", "constraints", "skins", "clips");
        _data.Scale = _json["scale"].ToNumber(_data.Scale);
        _data.Origin = _json["origin"].ToVector();
        _data.Mix = _json["mix"].ToNumber(0);
        foreach (var (pair, seconds) in (JObject?)_json["mixes"] ?? [])
            if (pair.Split('>', StringSplitOptions.TrimEntries) is [var from, var to])
                _data.Mixes[(from, to)] = (float)seconds!;

        var tips = new List<(BoneData Bone, Vector2 At)>();
        _json["bones"].ReadParts(_file.Name, (name, value) =>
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
        _json["slots"].ReadParts(_file.Name, (name, value) =>
        {
            var json = value as JObject ?? new JObject { ["bone"] = value };
            json.Expect(Report, $"slot {name}", "bone", "show", "color", "blend");
            if (FindBone((string?)json["bone"], $"slot {name}") is not { } bone)
                return;
            // "show": null begins empty.
            var shown = json.ContainsKey("show") ? (string?)json["show"] : name;
            var blend = Enum.Parse<Blend>((string?)json["blend"] ?? nameof(Blend.Normal));
            _data.SlotList.Add(new(_data.SlotList.Count, name, bone, shown, json["color"].ToColor(), blend));
        });

    private void ReadConstraints() =>
        _json["constraints"].ReadParts(_file.Name, (name, value) =>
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
