using System.Numerics;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>
/// Reads one entry of a skeleton file's "skins", which can also ship apart. Places are points of the drawing, as in the rest of the file. An
/// attachment is the name of a picture, or an object with "sprite" (the attachment's own name unless given), "at" (the place of the picture's pivot;
/// the bone's unless given), "turn", "scale", "color", and for a mesh "bones" (they pull the picture in this order, blending from joint to joint) and
/// "grid" (columns and rows of the net). A linked mesh names its "parent", the parent's "skin" unless it is the default one, and "deform": false when
/// it does not follow the parent's deform keys. A skin that names another one in "from" begins with all that the other one has.
/// </summary>
/// <param name="report">Hears of each fault, and the rest is read all the same. Without it the first fault is thrown.</param>
internal sealed class SkinReader(SkeletonData data, Func<string, Sprite?> sprites, float scale, Action<string>? report = null)
{
    private readonly List<(int Slot, string Name, JObject Json, Sprite Sprite)> _linked = [];

    public Skin Read(JObject json)
    {
        var skin = new Skin((string?)json["name"] ?? "");
        json.Expect(report, $"skin {skin.Name}", "name", "from", "bones", "ik", "transform", "path", "attachments");
        foreach (var taken in Find(json["from"] is { } from ? new JArray(from) : null, "Skin not found: ", data.FindSkin))
            skin.Add(taken);
        skin.Bones.AddRange(Find(json["bones"], "Skin bone not found: ", data.FindBone));
        skin.Constraints.AddRange(Find(json["ik"], "Skin IK constraint not found: ", FindConstraint<IkConstraint>));
        skin.Constraints.AddRange(Find(json["transform"], "Skin transform constraint not found: ", FindConstraint<TransformConstraint>));
        skin.Constraints.AddRange(Find(json["path"], "Skin path constraint not found: ", FindConstraint<PathConstraint>));
        foreach (var (slotName, attachments) in (JObject?)json["attachments"] ?? [])
        {
            if (data.FindSlot(slotName) is { } slot)
                ReadSlot(skin, slot, attachments!);
            else
                report?.Invoke($"there is no slot {slotName} for skin {skin.Name}");
        }
        // The linked meshes come before the skin is added, so that a fault leaves the skeleton as it was.
        foreach (var (slot, name, link, sprite) in _linked)
            Link(skin, slot, name, link, sprite);
        _linked.Clear();

        data.SkinList.Add(skin);
        if (skin.Name == "default")
            data.DefaultSkin = skin;
        return skin;
    }

    private void ReadSlot(Skin skin, SkeletonSlotData slot, JToken attachments)
    {
        // In the short form, a slot has one picture under its own name.
        if (attachments is not JObject several)
            several = new() { [slot.Name] = attachments };
        foreach (var (name, value) in several)
        {
            try
            {
                var json = value as JObject ?? new JObject { ["sprite"] = value };
                json.Expect(report, $"attachment {name}", "sprite", "at", "turn", "scale", "color", "bones", "grid", "parent", "skin", "deform");
                var spriteName = (string?)json["sprite"] ?? name;
                var sprite = sprites(spriteName);
                if (sprite == null)
                    throw new FormatException($"there is no picture {spriteName}");
                if (json.ContainsKey("parent"))
                    _linked.Add((slot.Index, name, json, sprite));
                else
                    skin.Set(slot.Index, name, ReadAttachment(name, json, slot, sprite));
            }
            catch (Exception e) when (e is FormatException or ArgumentException or InvalidCastException)
            {
                Fault($"Error reading attachment: {name}, skin: {skin.Name}", e);
            }
        }
    }

    private Attachment ReadAttachment(string name, JObject json, SkeletonSlotData slot, Sprite sprite)
    {
        var color = json["color"].ToColor();
        var at = json["at"] is { } place ? data.FromDrawing(place.ToVector(), scale) : slot.Bone.SetupWorld.Translation;
        var toFigure = new BonePlace(at, json["turn"].ToNumber(0), json["scale"].ToVector(1) * scale, default).ToMatrix();
        if (json["bones"] is not JArray names)
            return new RegionAttachment(name, sprite, color, toFigure * Inverse(slot.Bone));

        var bones = names.Select(n => data.FindBone((string)n!) ?? throw new FormatException($"there is no bone {n}")).ToArray();
        return MakeMesh(name, sprite, color, json["grid"].ToVector(4), toFigure, bones);
    }

    private static MeshAttachment MakeMesh(string name, Sprite sprite, Color color, Vector2 grid, Matrix3x2 toFigure, BoneData[] bones)
    {
        var (columns, rows) = (Math.Max(1, (int)grid.X), Math.Max(1, (int)grid.Y));
        var (shares, triangles, pulls, ends) = (new List<Vector2>(), new List<int>(), new List<Pull>(), new List<int>());
        var (cut, size) = (sprite.Padding, sprite.Size);
        for (var y = 0; y <= rows; y++)
        {
            for (var x = 0; x <= columns; x++)
            {
                // The net covers only what is left of the picture, because its empty margins may have been cut away.
                var pixel = new Vector2(cut.X, cut.Y) + (size - new Vector2(cut.X + cut.Z, cut.Y + cut.W)) * new Vector2(x / (float)columns, y / (float)rows);
                var corner = shares.Count;
                shares.Add(pixel / size);
                Pull(Vector2.Transform(pixel - sprite.Pivot, toFigure));
                if (x < columns && y < rows)
                    triangles.AddRange([corner, corner + columns + 1, corner + 1, corner + 1, corner + columns + 1, corner + columns + 2]);
            }
        }
        return new(name, sprite, color, [.. shares], [.. triangles], [.. pulls], [.. ends]);

        // Between two joints a point belongs to both bones, and more to the nearer one. A row that turns back, as a skirt's does at the waist to go
        // down the other leg, counts as two: what hangs between them follows both, because the picture would tear there otherwise.
        void Pull(Vector2 point)
        {
            var rows = new List<(float Distance, int From, int To, float Share)>();
            var before = Vector2.Zero;
            for (var from = 0; from == 0 || from + 1 < bones.Length; from++)
            {
                var to = Math.Min(from + 1, bones.Length - 1);
                var (joint, way) = (bones[from].SetupWorld.Translation, bones[to].SetupWorld.Translation - bones[from].SetupWorld.Translation);
                var share = Math.Clamp(Vector2.Dot(point - joint, way) / Math.Max(way.LengthSquared(), 1e-9f), 0, 1);
                var place = (Distance: Vector2.Distance(point, joint + way * share) + 1e-6f, from, to, share);
                if (from == 0 || Vector2.Dot(before, way) < 0)
                    rows.Add(place);
                else if (place.Distance < rows[^1].Distance)
                    rows[^1] = place;
                before = way;
            }
            var nearest = rows.Min(row => row.Distance);
            var weights = new float[bones.Length];
            foreach (var (distance, from, to, share) in rows)
            {
                // A point that lies far outside of both rows belongs to the nearer one alone.
                var weight = Math.Max(0, nearest / distance - 0.15f);
                weights[from] += weight * (1 - share);
                weights[to] += weight * share;
            }
            var sum = weights.Sum();
            for (var i = 0; i < bones.Length; i++)
                if (weights[i] > 0)
                    pulls.Add(new(bones[i].Index, weights[i] / sum, Vector2.Transform(point, Inverse(bones[i]))));
            ends.Add(pulls.Count);
        }
    }

    private void Link(Skin skin, int slot, string name, JObject json, Sprite sprite)
    {
        var parentName = (string)json["parent"]!;
        var skinName = (string?)json["skin"] ?? "default";
        var from = skinName == skin.Name ? skin : skinName == "default" ? data.DefaultSkin : data.FindSkin(skinName);
        if (from?.Get(slot, parentName) is MeshAttachment parent)
            skin.Set(slot, name, new MeshAttachment(name, sprite, json["color"].ToColor(), parent, (bool?)json["deform"] ?? true));
        else
            Fault("Parent mesh not found: " + parentName);
    }

    private List<T> Find<T>(JToken? names, string missing, Func<string, T?> find) where T : class
    {
        var found = new List<T>();
        foreach (var name in names ?? new JArray())
            if (find((string)name!) is { } one)
                found.Add(one);
            else
                Fault(missing + name);
        return found;
    }

    private T? FindConstraint<T>(string name) where T : ConstraintData => data.ConstraintList.OfType<T>().FirstOrDefault(c => c.Name == name);

    private void Fault(string text, Exception? cause = null)
    {
        if (report is null)
            throw new FormatException(text, cause);
        report(cause is null ? text : $"{text}: {cause.Message}");
    }

    private static Matrix3x2 Inverse(BoneData bone) => Matrix3x2.Invert(bone.SetupWorld, out var inverse) ? inverse : Matrix3x2.Identity;
}
