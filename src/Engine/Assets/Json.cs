namespace Engine;

/// <summary>One text format for shipped settings and for what overwrites them.</summary>
public static class Json
{
    /// <summary>
    /// Changes the stored fields that the text names: lists and dictionaries whole, nested records in place. Members
    /// that no field knows change nothing, nor does an empty text. One that is not valid anywhere throws a
    /// <see cref="ContentException"/> and changes nothing at all.
    /// </summary>
    public static void Overwrite(object target, string? text)
    {
        if (string.IsNullOrEmpty(text))
            return;
        var name = target.GetType().Name;
        var json = JsonText.Parse(text, name);
        var reader = new StoredReader(name, Resources.Load);
        var fields = StoredFields.Of(target.GetType());

        // Tried on a copy first, because a wrong value can stand deep inside.
        var trial = fields.Create();
        fields.Copy(target, trial, new(ReferenceEqualityComparer.Instance));
        reader.IsTrial = true;
        try
        {
            reader.Fill(trial, json);
        }
        catch (FormatException e)
        {
            throw reader.Fault(json, e.Message, e);
        }

        reader.IsTrial = false;
        reader.Fill(target, json);
        (target as SettingsAsset)?.OnRead();
    }

    /// <summary>All stored fields, in the form that files have.</summary>
    public static string Write(object source) => StoredWriter.WriteFields(source).ToString();
}
