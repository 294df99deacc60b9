using System.Text.RegularExpressions;

namespace Lumora.Story;

/// <summary>Finds the figure or picture that a name in a staging means: first in the episode's folder, then among what all episodes share.</summary>
internal sealed partial class Casting(AssetFile file, Staging staging)
{
    private const float PersonSize = 0.7f, Ground = -6.5f;
    private const float NolaDepth = 6, FigureDepth = 7, PropDepth = 5, ExtraDepth = 3.5f;

    private readonly string _folder = file.Address[..(file.Address.LastIndexOf('/') + 1)];

    [GeneratedRegex(@"\b[A-Z][\w/]*")]
    private static partial Regex Name { get; }

    [GeneratedRegex("""
        "([\w/-]+)"
        """)]
    private static partial Regex Quoted { get; }

    /// <summary>All addresses that a template names, among other quoted words.</summary>
    public static IEnumerable<string> AddressesIn(string template) => Quoted.Matches(template).Select(static text => text.Groups[1].Value).Distinct();

    /// <summary>
    /// The addresses at which the figures and pictures of a staging may lie. The text is not interpreted for that: every name in it is tried.
    /// </summary>
    public static IEnumerable<string> GuessAddresses(string text, string folder) => Name.Matches(text).Select(static name => name.Value).Distinct()
        .SelectMany(name => FigureAddresses(folder, name).Concat(PictureAddresses(folder, name)));

    public IEnumerable<Role> AlwaysThere() => [RoleOf(Staging.Camera), RoleOf(Staging.Nola), .. staging.Roles.Where(static role => role.Piece is not null)];

    /// <summary>
    /// Finds the role with this name, or makes it. "+Star" is a new extra each time. "Duckling2" is another duckling, unless a picture has that name.
    /// </summary>
    public Role RoleOf(string name)
    {
        if (name.StartsWith('+'))
            return Keep(new(name[1..]) { Picture = Picture(name[1..]), IsExtra = true });
        return Find(name) ?? Add(name, name);
    }

    public Role Add(string name, string what)
    {
        if (Find(name) is not null)
            throw new FormatException($"there is a {name} already");
        if (name == Staging.Camera)
            return Keep(new(name) { Skeleton = SkeletonData.FromJson(file, []) });
        return Keep(Make(name, what) ?? Make(name, what.TrimEnd([.. "0123456789"])) ?? throw new FormatException($"there is no figure or picture {what}"));
    }

    /// <summary>The act of a role in a shot. A role that has done nothing yet waits unseen.</summary>
    public Act ActOf(Role role, Shot shot)
    {
        if (shot.Acts.TryGetValue(role, out var known))
            return known;
        var act = shot.Acts[role] = new();
        act.Picture.Set(0, role.Picture);
        if (role.Piece is not null || role.Name == Staging.Camera)
        {
            act.IsShown.Set(0, true);
            return act;
        }
        // A role that is named later stands before the others of its kind.
        var depth = role.IsExtra ? ExtraDepth : role.Skeleton == null ? PropDepth : role.Name == Staging.Nola ? NolaDepth : FigureDepth;
        act.Depth.Set(0, (null, depth - staging.Roles.IndexOf(role) * 0.0005f));
        act.Route.Moves.Add(new(default, new(new(0, Ground)), Vector2.One));
        if (role.Skeleton?.FindClip("Idle") is not null)
            act.Body.Set(0, new("Idle", Loop: true));
        return act;
    }

    public Sprite Picture(string name) => FindPicture(name) ?? throw new FormatException($"there is no picture {name}");

    private static string[] FigureAddresses(string folder, string name) => [folder + name, name == Staging.Nola ? "Characters/Nola/Acting" : "Characters/Cast/" + name, name];
    private static string[] PictureAddresses(string folder, string name) => [$"{folder}Props/{name}", "Episodes/Props/" + name, name];

    private Role? Find(string name) => staging.Roles.Find(role => role.Name == name && !role.IsExtra);

    private Role? Make(string name, string what)
    {
        if (First<SkeletonData>(FigureAddresses(_folder, what)) is { } skeleton)
            return new(name) { Skeleton = skeleton, Size = skeleton.FindBone("hips") is null ? 1 : PersonSize };
        return FindPicture(what) is { } picture ? new(name) { Picture = picture } : null;
    }

    private Sprite? FindPicture(string name)
    {
        var picture = First<Sprite>(PictureAddresses(_folder, name));
        if (picture != null)
            staging.Pictures.Add(picture);
        return picture;
    }

    private T? First<T>(string[] addresses) where T : EngineObject => addresses.Select(file.Store.Load<T>).FirstOrDefault(static asset => asset != null);

    private Role Keep(Role role)
    {
        staging.Roles.Add(role);
        return role;
    }
}
