/*
 * Rows are built by reflection: one pass matches the title line to the columns that TableSchema
 * lists for the row class, then each data line becomes a new object whose fields are set cell by
 * cell. A bad cell costs only its own value, while an unusable file makes the load answer false.
 * Rows pile up over successive loads, so a table spread over several files is loaded file by file
 * into one instance, in joining order, before a holder takes rows and places together.
 */
using System.Reflection;

namespace tavo.core;

/// <summary>The authoring import: turns table files into row objects and collects them per class.</summary>
public sealed class TemplateDataSet
{
    /// <summary>
    /// TableReloader compares Error with this text to let a file without data rows pass instead of
    /// giving up the reload.
    /// </summary>
    public const string EmptyData = "Empty Data";

    /// <summary>The first data row: the title line and a line of captions come before it.</summary>
    public static int DATA_START_INDEX = 2;

    /// <summary>Parts a title's field name from its caption.</summary>
    public static char[] FIELD_SPLIT = ['='];

    /// <summary>
    /// Keyed by the simple class name. Row and place share one entry, so GetData and GetPlaces
    /// agree in length and order, which TemplateDict needs to report where a row was written.
    /// </summary>
    private readonly Dictionary<string, List<(object Row, RowPlace Place)>> dicDataSet = [];

    /// <summary>The last error of the last import; it may be set although the import answered true.</summary>
    public string Error { get; private set; } = "";

    /// <summary>Appends the rows of one file. False when nothing can be imported; malformed quoting throws.</summary>
    public bool LoadDataWithString(Type cls, string csvstring, string? fileName = null)
    {
        // Only the error is reset here; rows of earlier files stay.
        Error = "";
        var reader = new CSVReader();
        reader.LoadFromString(csvstring);
        return LoadData(cls, reader, fileName ?? cls.Name + ".csv");
    }

    public IEnumerable<T> GetData<T>() => GetData(typeof(T)).Cast<T>();

    public IEnumerable<object> GetData(Type cls) => Imported(cls).Select(entry => entry.Row);

    /// <summary>Where each row of <see cref="GetData(Type)"/> was written.</summary>
    public IEnumerable<RowPlace> GetPlaces(Type cls) => Imported(cls).Select(entry => entry.Place);

    /// <summary>
    /// A title "Level=Stufe" yields "Level"; one without the separator is taken whole.
    /// </summary>
    internal static string[] TitleNames(CSVReader reader) =>
        Array.ConvertAll(reader[0], title => title.Split(FIELD_SPLIT)[0]);

    private List<(object Row, RowPlace Place)> Imported(Type cls) => dicDataSet.GetValueOrDefault(cls.Name) ?? [];

    private bool LoadData(Type cls, CSVReader reader, string fileName)
    {
        if (reader.ColCount == 0 || reader.RowCount <= DATA_START_INDEX) return Fail(EmptyData);

        string[] titles = TitleNames(reader);
        // IndexOf gives -1 for a column without a title, which is then dropped, so its field keeps
        // its initial value. Of two equal titles the first counts.
        ParseableField[] fields = [.. TableSchema.ColumnsOf(cls)
            .Select(field => new ParseableField(field, Array.IndexOf(titles, field.Name)))
            .Where(field => field.Column >= 0)];
        if (fields.Length == 0) return Fail($"Can Not Got FieldName From Title Of {cls.Name}.csv");

        for (int row = DATA_START_INDEX; row < reader.RowCount; row++)
        {
            if (reader.IsBlank(row)) continue;

            object record = CreateRow(cls);
            foreach (ParseableField field in fields)
                Store(record, new Cell(cls, field, reader, row));
            dicDataSet.GetOrCreate(cls.Name).Add((record, new RowPlace(fileName, reader.LineOf(row))));
        }

        return true;
    }

    private object CreateRow(Type cls)
    {
        // Only a public constructor without parameters is found here.
        if (!cls.IsAbstract && cls.GetConstructor(Type.EmptyTypes) is { } constructor) return constructor.Invoke(null);

        Fail($"Can Not CreateInstance With Class {cls.Name} ");
        throw new InvalidOperationException(Error);
    }

    private void Store(object record, Cell cell)
    {
        // An unknown enum name, for instance, ends up in the log; the row is still kept and Error
        // stays untouched.
        try
        {
            // A list cell that is empty or wrong leaves the field as the row class made it, so no reader
            // meets a missing array.
            if (ConvertCell(cell) is { } value) cell.Field.fieldInfo.SetValue(record, value);
        }
        catch (Exception error) when (error is ArgumentException or OverflowException)
        {
            Log.Error($"2 csv {cell.Class.Name} Try SetValue Field [{cell.Field.fieldInfo.Name}]  Error , str : [{cell.Text}], "
                + $"Row: [{cell.Row}] ex:{error} , {cell.Context}");
        }
    }

    private object? ConvertCell(Cell cell)
    {
        Type type = cell.Field.fieldInfo.FieldType;
        if (type == typeof(string)) return cell.Text;
        if (type.IsArray) return cell.Text == "" ? null : ConvertArray(cell, type);
        // Must precede the canParse branch: bool is primitive too, and the general conversion
        // would refuse "1", leaving the flag false.
        if (type == typeof(bool)) return CellParser.ParseFlag(cell.Text);
        // Text that is no number, such as "abc", becomes zero.
        if (cell.Field.canParse) return CellParser.Parse(type, cell.Text) ?? Activator.CreateInstance(type);
        // Only enums get this far, since ColumnsOf admits no other types. An empty cell throws
        // here and is logged by Store.
        return Enum.Parse(type, cell.Text);
    }

    /// <summary>
    /// All or nothing: "1;x;3" as int[] gives null, whereas "1;;3" gives 1, 0, 3 because an empty
    /// part counts as zero.
    /// </summary>
    private Array? ConvertArray(Cell cell, Type type)
    {
        string[] parts = cell.Text.Split(CellParser.ListSeparator);
        Type element = type.GetElementType()!;
        if (element == typeof(string)) return parts;

        string failure = $"Can not convert csv{cell.Class.Name} cell({cell.Row}";
        if (!CellParser.CanParse(element))
        {
            Fail($"parseMethod == null {failure},{cell.Field.Column}) to Type ArrayOf{type.Name} , {cell.Context}");
            return null;
        }

        var values = Array.CreateInstance(element, parts.Length);
        for (int i = 0; i < parts.Length; i++)
        {
            if (CellParser.Parse(element, parts[i]) is not { } value)
            {
                Fail($"obj4 == null {failure},{i},{cell.Field.Column}) to Type {type.Name} , {cell.Context}");
                return null;
            }

            values.SetValue(value, i);
        }

        return values;
    }

    /// <summary>
    /// Answers false so that LoadData can record the error and leave in one statement.
    /// </summary>
    private bool Fail(string error)
    {
        Error = error;
        return false;
    }

    private sealed record ParseableField(FieldInfo fieldInfo, int Column)
    {
        public bool canParse => CellParser.CanParse(fieldInfo.FieldType);
    }

    private readonly record struct Cell(Type Class, ParseableField Field, CSVReader Reader, int Row)
    {
        public string Text => Reader.ValueAt(Row, Field.Column);

        public string Context => $"field {Field.fieldInfo.Name}, string column {Reader.resourceData}";
    }
}
