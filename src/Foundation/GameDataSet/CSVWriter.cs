using System.Text;

namespace tavo.core;

/// <summary>Collects cells by row and column, both counted from 1, and writes them with every cell quoted.</summary>
public sealed class CSVWriter(string? fileName)
{
    private readonly Encoding encoding = new UTF8Encoding(encoderShouldEmitUTF8Identifier: false);
    private readonly List<List<string>> rowAL = [];

    public string this[int row, int col]
    {
        set
        {
            if (row < 1) throw new InvalidOperationException("行数不能小于等于0");
            while (rowAL.Count < row)
                rowAL.Add([]);

            if (col < 1) throw new InvalidOperationException("列数不能小于等于0");
            List<string> cells = rowAL[row - 1];
            while (cells.Count < col)
                cells.Add("");
            cells[col - 1] = value;
        }
    }

    /// <summary>An existing file is replaced only once the new one is complete.</summary>
    public void Save()
    {
        if (string.IsNullOrEmpty(fileName)) throw new InvalidOperationException("缺少文件名");

        var text = new StringBuilder();
        foreach (List<string> cells in rowAL)
            text.AppendJoin(',', cells.Select(cell => $"\"{cell.Replace("\"", "\"\"")}\"")).AppendLine();
        SafeFile.Write(fileName, encoding.GetBytes(text.ToString()));
    }
}
