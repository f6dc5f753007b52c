using System.Collections;

namespace java.util;

/// <summary>
/// Gives the list in which a vector keeps its elements. Two vectors are equal when they have the same list, even if their element types differ.
/// </summary>
public interface IVector
{
    IList List { get; }
}
