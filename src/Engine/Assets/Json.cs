namespace Engine;

/// <summary>Reads and writes stored fields as JSON, in one format for shipped settings and for the texts that overwrite them.</summary>
public static class Json
{
    /// <summary>
    /// Sets the stored fields that the text names: lists and dictionaries as a whole, nested records in place. Unknown members and an empty text
    /// change nothing. A text with any fault throws a <see cref="ContentException"/> and changes nothing at all.
    /// </summary>
    public static void Overwrite(object target, string? text)
    {
        if (string.IsNullOrEmpty(text))
            return;
        var name = target.GetType().Name;
        var json = JsonText.Parse(text, name);
        var reader = new StoredReader(name, Resources.Load);
        var fields = StoredFields.Of(target.GetType());

        // The text is tried on a copy first, because a wrong value can stand deep inside and would leave the target half changed.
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

    /// <summary>All stored fields of an object as JSON, in the form that settings files have.</summary>
    public static string Write(object source) => StoredWriter.WriteFields(source).ToString();
}
