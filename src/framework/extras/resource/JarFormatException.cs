/*
 * Signals a failure by its type alone, without a message or cause.
 */
namespace lumet.tarn.util;

public class JarFormatException : Exception;
