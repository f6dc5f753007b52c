using System.Collections;

namespace java.util;

/// <summary>By this, vectors of any element types tell whether they share their elements.</summary>
public interface IVector
{
    IList List { get; }
}
