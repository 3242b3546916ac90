namespace SparkVale.MatchGame;

/// <summary>Small questions about cells, and turns of whatever is drawn in rows and columns.</summary>
public static class Common
{
    /// <summary>Diagonal neighbours and the same cell count too.</summary>
    public static bool AreCellsNeighbors(CellView one, CellView other) =>
        Math.Abs(one.Row - other.Row) <= 1 && Math.Abs(one.Column - other.Column) <= 1;

    /// <summary>One step apart, in a row or in a column.</summary>
    public static bool AreCellsCloseNeighbors(CellView one, CellView other) =>
        Math.Abs(one.Row - other.Row) + Math.Abs(one.Column - other.Column) == 1;

    /// <summary>By a quarter, with the first row at the bottom as on the board.</summary>
    public static T[,] RotateMatrixClockwise<T>(T[,] matrix)
    {
        int last = matrix.GetLength(1) - 1;
        return Rotate(matrix, (row, column) => matrix[column, last - row]);
    }

    public static T[,] RotateMatrixCounterClockwise<T>(T[,] matrix)
    {
        int last = matrix.GetLength(0) - 1;
        return Rotate(matrix, (row, column) => matrix[last - column, row]);
    }

    static T[,] Rotate<T>(T[,] matrix, Func<int, int, T> find)
    {
        var turned = new T[matrix.GetLength(1), matrix.GetLength(0)];
        for (int row = 0; row < turned.GetLength(0); row++)
            for (int column = 0; column < turned.GetLength(1); column++) turned[row, column] = find(row, column);
        return turned;
    }
}
